namespace Corvane.Farm;

/// <summary>A pig at its trough, through which feed runs while it eats.</summary>
public sealed class PigSlotView(string[] animalVariations) : AnimalSlotView(animalVariations)
{
    protected override (string Bowl, string Plain, string Golden) Food => ("trough", "troughFeed", "troughGoldenFeed");
}
