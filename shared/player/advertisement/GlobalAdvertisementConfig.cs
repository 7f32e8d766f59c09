namespace Corvane;

/// <summary>On which platforms and devices videos are offered. Without a record they are.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class GlobalAdvertisementConfig
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public class PlatformAdvertisementConfig
    {
        public bool enable = true;

        /// <summary>App versions that show videos whatever the switch says.</summary>
        public string? enableVersions;

        /// <summary>App versions that never show videos.</summary>
        public string? disableVersions;

        public int minDeviceVersion = 30;
        public int minRamMegabytes = 2000;

        /// <summary>Megabytes that must be free before a video starts.</summary>
        public int minFreeMemory = 200;

        public bool IsEnable
        {
            get
            {
                string version = SharedLogicCore.Instance!.Version!.AppVersion;
                if (Lists(enableVersions, version))
                    return true;
                return !Lists(disableVersions, version) && enable;
            }
        }

        static bool Lists(string? versions, string version) => !string.IsNullOrEmpty(versions) && versions.Contains(version);
    }

    public PlatformAdvertisementConfig? ios;
    public PlatformAdvertisementConfig? android;
    public PlatformAdvertisementConfig? huawei;
}
