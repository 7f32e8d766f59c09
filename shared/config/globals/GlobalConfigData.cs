namespace Corvane;

/// <summary>The part of the global settings that operators may change while the game runs.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class GlobalConfigData : IGlobalDataInit
{
    public GlobalAdvertisementConfig advertisement = new();

    public void Init() { }
}
