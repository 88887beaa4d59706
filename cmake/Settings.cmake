# What one build of the client differs in from another; the values here fit the servers that ./run starts.
#
#   cmake --preset release -D REPORT_SERVER=https://reports.example.com
#
# A folder names the settings that its sources use; they see them as macros.

# What the app is called.
set(APP_VERSION 1.0.7 CACHE STRING "The app's version, numbers joined by dots")
set(APP_PACKAGE_ID com.pelnargames.poker CACHE STRING "The app's name in the store")

# Addresses. The content server's is given at the start, the others come from the game data.
set(WEB_SERVER http://127.0.0.1:4180 CACHE STRING "The maker's web server, where players get a new version")
set(STORE_SERVER http://127.0.0.1:4180 CACHE STRING "The store's web server, whose pages show the newest version")
set(REPORT_SERVER http://127.0.0.1:4180 CACHE STRING "Takes bug reports until the game data names another server")

# Known to the servers as well.
set(GLOBAL_KEY Lampl1te CACHE STRING "DES key of logs, reports and the list of content: 8 characters")
set(SEQUENCE_MULTIPLIER 1103515245 CACHE STRING "Seeds the numbers that packets carry")
set(SEQUENCE_ADDEND 12345 CACHE STRING "Seeds them too")
set(PROMOTION_COUPON LAMPLIT CACHE STRING "The code that a banner of the main menu redeems: 7 upper-case letters")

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
