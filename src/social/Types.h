#pragma once

class Types;

void RegisterSocial(Types& types);
// What the social network is asked.
void RegisterSocialJobs();
