/*
 * Builds the paths and file names of the content data from a few base names. The members are put
 * together when the program starts, in the order they stand here, so a name must come after those
 * it is made of.
 */
#pragma once
#include <string>

// Names that the content's build, its server and the client share.
struct AssetBundleBuilderConst {
    static inline const std::string PatchDataDir = "Assets/_PatchData";
    static inline const std::string SourceDir = PatchDataDir + "/_SOURCE_";
    static inline const std::string ExportDir = PatchDataDir + "/_EXPORT_";
    static inline const std::string BuildTempDir = SourceDir + "/_TEMP_";
    static inline const std::string CommonPartName = "common";
    // Comes to "Assets/_PatchData/_SOURCE_/common".
    static inline const std::string CommonPartDir = SourceDir + "/" + CommonPartName;
    // This and the next three end in a file name, though they are called Dir: they are paths of
    // single files, not of folders.
    static inline const std::string PackerCfgDataDir = PatchDataDir + "/packerCfg.xml";
    static inline const std::string CompressCfgDataDir = PatchDataDir + "/compressCfg.xml";
    static inline const std::string EncryptCfgDataDir = PatchDataDir + "/encryptCfg.xml";
    static inline const std::string OptMatTexCfgDataDir = PatchDataDir + "/optMatTexCfg.xml";
    static inline const std::string SceneName = "scene";
    static inline const std::string DlcDataFile = "_dlcdata.txt"; // the content list
    static inline const std::string TypeTreeHashFile = "_typetreehashtable.txt";
    static inline const std::string BundleVersionFile = "_bundleVersion.txt";
    static inline const std::string OptMatTexInstantGUIDTableFile = "_lastguidtableforoptmattex.xml";
    static inline const std::string SharedName = "shared";
    static inline const std::string SharedDir = SourceDir + "/" + SharedName;
    // Begins with the dot, so it is appended to a name as it is.
    static inline const std::string AssetBundleExt = ".bytes";
};
