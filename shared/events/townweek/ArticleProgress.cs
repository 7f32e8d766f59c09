using System.Globalization;

namespace Corvane;

/// <summary>What the player has reached in an article, or in all of them together.</summary>
[SharedSerializable]
public sealed class ArticleProgress
{
    public int points { get; internal set; }

    /// <summary>Steps reached, and so the number of the next.</summary>
    public int awardIndex { get; internal set; }

    /// <summary>The player's level when it began, by which its steps are measured; 0 before that.</summary>
    public int startLevel { get; internal set; }

    public bool Started => startLevel > 0;
}

/// <summary>The articles by their day, counted from 0.</summary>
public sealed class ArticleProgressCollection() : Collection<int, ArticleProgress>(EqualityComparer<int>.Default)
{
    protected override string KeyToString(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override int StringToKey(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
