/*
 * Joins the lists of all sample files into one and finds a screen in it by name, in the order of
 * the files.
 */
#include "app/samples/SampleScreens.h"

#include "app/samples/Sample.h"

static std::vector<SampleScreen> AllScreens()
{
    std::vector<SampleScreen> all;
    for (const auto screens : { MenuSamples(), FriendSamples(), TableSamples(), EventSamples(), SlotMachineSamples() })
        all.insert(all.end(), screens.begin(), screens.end());
    return all;
}

std::vector<std::string> SampleScreens::Names()
{
    std::vector<std::string> names;
    for (const SampleScreen& screen : AllScreens())
        names.push_back(screen.Name);
    return names;
}

bool SampleScreens::Show(App& app, const std::string& name)
{
    for (const SampleScreen& screen : AllScreens()) {
        if (name != screen.Name)
            continue;
        // Only a name that was found starts the client, as making a Sample loads scenes and logs
        // in. It lasts until the screen has been set up.
        Sample sample(app);
        screen.Show(sample);
        return true;
    }
    return false;
}
