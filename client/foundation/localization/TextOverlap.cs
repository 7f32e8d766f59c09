namespace Corvane;

/// <summary>Lets developers find translations that are too long.</summary>
public static class TextOverlap
{
    /// <summary>Whether texts that are too long for their labels are marked, including those that appear later.</summary>
    public static bool IsHighlighted
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var root in App.Scenes.Loaded.SelectMany(scene => scene.Roots).ToArray())
                if (value)
                    foreach (var text in root.AllBelow<LTextBase>())
                        text.TryAddOverlapDetector();
                else
                    foreach (var mark in root.AllBelow<LTextOverlapDetector>(inactive: true))
                        mark.DestroyObject();
        }
    }
}
