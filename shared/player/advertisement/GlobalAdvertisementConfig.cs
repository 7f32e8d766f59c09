namespace Corvane;

/// <summary>The platforms and devices on which rewarded videos are offered. On a platform without settings, all devices offer them.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class GlobalAdvertisementConfig
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public class PlatformAdvertisementConfig
    {
        public bool enable = true;

        /// <summary>The app versions that offer videos even if <see cref="enable"/> is false.</summary>
        public string? enableVersions;

        /// <summary>The app versions that never offer videos, unless <see cref="enableVersions"/> also contains them.</summary>
        public string? disableVersions;

        public int minDeviceVersion = 30;
        public int minRamMegabytes = 2000;

        /// <summary>The free memory that a video needs to start, in megabytes.</summary>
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
