namespace Corvane;

/// <summary>An animal house with a slot for each animal.</summary>
public sealed class RecipeHostAnimals : RecipeHost
{
    public Slot[] slots { get; internal set; } = [];

    [SharedSerializable]
    public struct Slot
    {
        /// <summary>None when the animal is not being fed.</summary>
        public FileId recipe;

        public Timestamp start;
    }
}
