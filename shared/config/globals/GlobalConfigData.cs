namespace Corvane;

/// <summary>The global settings that operators can change while the server runs.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class GlobalConfigData : IGlobalDataInit
{
    public GlobalAdvertisementConfig advertisement = new();

    public void Init() { }
}
