namespace Corvane.Gallery;

/// <summary>Whose numbers the counters of sample screens show.</summary>
/// <param name="Homes">How many people have room in the town.</param>
/// <param name="Room">How many goods the barn takes.</param>
public sealed record SamplePlayer(int Level, int Experience, int NextLevel, int People, int Homes, int Goods, int Room, int Money, int Cash)
{
    /// <summary>Some months old.</summary>
    public static readonly SamplePlayer Grown = new(17, 1240, 1800, 126, 140, 88, 120, 24350, 128);

    /// <summary>On the first day.</summary>
    public static readonly SamplePlayer Young = new(4, 38, 90, 18, 24, 41, 100, 640, 32);
}
