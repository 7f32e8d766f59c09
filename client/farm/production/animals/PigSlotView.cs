namespace Corvane.Farm;

/// <summary>A pig in a pen. It eats from a trough instead of a bowl.</summary>
public sealed class PigSlotView(string[] animalVariations) : AnimalSlotView(animalVariations)
{
    protected override (string Bowl, string Plain, string Golden) Food => ("trough", "troughFeed", "troughGoldenFeed");
}
