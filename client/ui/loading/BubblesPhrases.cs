namespace Corvane.Gui;

/// <summary>The tips that townspeople give on the loading screen. They are defined in <c>content/singletons/BubblesPhrases.json</c>.</summary>
public sealed class BubblesPhrases : ScriptableSingleton<BubblesPhrases>
{
    /// <summary>The minimum and the maximum time until the next tip, in seconds.</summary>
    public Range ShowNextTime = new(4, 6);

    /// <summary>The maximum number of tips that are visible at the same time. Keep it below the number of townspeople, so that they take turns.</summary>
    public int MaxActiveBubbles = 1;

    public List<Lkey> Keys = [];

    public float GetRandomShowNextTime() => float.Lerp(ShowNextTime.min, ShowNextTime.max, Random.Shared.NextSingle());
}
