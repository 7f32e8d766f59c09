namespace Corvane;

/// <summary>The tales that code refers to directly.</summary>
public class CommonTales
{
    public Variant<TaleData> shallowWaterVariant;
    public Variant<TaleData> labStoryVariant;

    public TaleData? shallowWater => shallowWaterVariant.ToVariant();
    public TaleData? labStory => labStoryVariant.ToVariant();
}
