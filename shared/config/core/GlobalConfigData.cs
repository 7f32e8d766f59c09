namespace Corvane;

/// <summary>The part of the global settings that operators may change while the game runs.</summary>
public class GlobalConfigData
{
    public GlobalAdvertisementConfig advertisement = new();
}
