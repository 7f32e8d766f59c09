namespace Corvane.Gui;

/// <summary>What the townspeople tell while the game loads. <c>content/singletons/BubblesPhrases.json</c> lists it.</summary>
public sealed class BubblesPhrases : ScriptableSingleton<BubblesPhrases>
{
    /// <summary>Seconds between one phrase and the next.</summary>
    public Range ShowNextTime = new(4, 6);

    /// <summary>Keep it below the number of bubbles, so that they take turns.</summary>
    public int MaxActiveBubbles = 1;

    public List<Lkey> Keys = [];

    public float GetRandomShowNextTime() => float.Lerp(ShowNextTime.min, ShowNextTime.max, Random.Shared.NextSingle());
}
