namespace Corvane;

/// <summary>What developers switch on to check translations.</summary>
public static class TextOverlap
{
    /// <summary>Marks texts that don't fit, also those that come up later.</summary>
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
