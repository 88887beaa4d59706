#pragma once

// Joins what lies low in the order of the folders to those above it that it has to reach. Before the app runs.
void JoinFeatures();
