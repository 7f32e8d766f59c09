using System.Globalization;

namespace Corvane;

/// <summary>The player's progress in one day of the town week, which is shown as a newspaper article, or in the whole week.</summary>
/// <remarks>Work brings points for the day's article. Each step of an article brings one golden point, which counts for the whole week.</remarks>
[SharedSerializable]
public sealed class ArticleProgress
{
    public int points { get; internal set; }

    /// <summary>The number of steps that the player has reached. This is also the index of the next step.</summary>
    public int awardIndex { get; internal set; }

    /// <summary>The player's level when the article was started. The points for each step depend on it. 0 before the start.</summary>
    public int startLevel { get; internal set; }

    public bool Started => startLevel > 0;
}

/// <summary>The player's progress in all articles, by the index of the day.</summary>
public sealed class ArticleProgressCollection() : Collection<int, ArticleProgress>(EqualityComparer<int>.Default)
{
    protected override string KeyToString(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override int StringToKey(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
