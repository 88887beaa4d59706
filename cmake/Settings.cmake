# What one build of the client differs in from another; the values here fit the servers that ./run starts.
#
#   cmake --preset release -D REPORT_SERVER=https://reports.example.com
#
# A folder names the settings that its sources use; they see them as macros.

# Not kept in CMake's cache, where an old value would outlive a change of this file.
macro(setting name value)
    if(NOT DEFINED ${name})
        set(${name} "${value}")
    endif()
endmacro()

# What the app is called.
setting(APP_VERSION 1.0.7) # the app's version, numbers joined by dots
setting(APP_PACKAGE_ID com.pelnargames.poker) # the app's name in the store

# Addresses. The content server's is given at the start, the others come from the game data.
setting(WEB_SERVER http://127.0.0.1:4180) # the maker's web server, where players get a new version
setting(STORE_SERVER http://127.0.0.1:4180) # the store's web server, whose pages show the newest version
setting(REPORT_SERVER http://127.0.0.1:4180) # takes bug reports until the game data names another server

# Known to the servers as well.
setting(GLOBAL_KEY Lampl1te) # DES key of logs, reports and the list of content: 8 characters
setting(SEQUENCE_MULTIPLIER 1103515245) # seeds the numbers that packets carry
setting(SEQUENCE_ADDEND 12345) # seeds them too
setting(PROMOTION_COUPON LAMPLIT) # the code that a banner of the main menu redeems: 7 upper-case letters

# Digits alone are a number, everything else is text.
function(use_settings target)
    foreach(name ${ARGN})
        if(${name} MATCHES "^[0-9]+$")
            target_compile_definitions(${target} PRIVATE ${name}=${${name}})
        else()
            target_compile_definitions(${target} PRIVATE ${name}="${${name}}")
        endif()
    endforeach()
endfunction()
