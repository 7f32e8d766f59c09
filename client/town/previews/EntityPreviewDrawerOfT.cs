namespace Corvane.Town;

/// <summary>Creates and removes the previews of one class of objects, such as lots, while their scene is edited.</summary>
/// <typeparam name="TSource">The class of the objects that the previews show.</typeparam>
/// <typeparam name="TPreview">The class of the previews.</typeparam>
public abstract class EntityPreviewDrawer<TSource, TPreview> : EntityPreviewDrawer where TSource : class where TPreview : EntityPreview<TSource>, new()
{
    /// <summary>The objects for which this drawer has previews. PreviewBySource also contains those of other drawers.</summary>
    readonly HashSet<TSource> _sources = [];

    public static TPreview? GetPreview(TSource source) => (TPreview?)EntityPreviewDrawer.GetPreview(source);

    /// <summary>Removes all previews of this drawer. Called when the drawer is destroyed.</summary>
    protected override void DestroyPreviews()
    {
        foreach (var source in _sources)
            DestroyPreview(source);
        _sources.Clear();
    }

    protected override void AddExistingPreviews() => AddExistingPreviews(Object);

    protected void AddExistingPreviews(SceneObject root)
    {
        foreach (var preview in root.AllBelow<TPreview>(inactive: true))
        {
            _sources.Add(preview.source);
            // Replaces the entry if the preview is already registered.
            PreviewBySource[preview.source] = preview;
        }
    }

    /// <summary>Removes only the previews that are no longer valid, for example because their objects were deleted.</summary>
    protected override void ClearPreviews()
    {
        foreach (var source in _sources.Where(source => GetPreview(source) is not { IsValid: true }).ToArray())
        {
            DestroyPreview(source);
            _sources.Remove(source);
            OnPreviewRemoved(source);
        }
    }

    protected virtual void OnPreviewRemoved(TSource source) { }

    /// <summary>Creates a preview of an object that has none yet. Without a parent, the preview becomes a child of the drawer.</summary>
    protected TPreview AddNewPreview(TSource source, SceneObject? parent = null)
    {
        var preview = new TPreview();
        ((EntityPreview)preview).source = source;
        preview.Object.Name = source is GameItemBase record ? $"Preview {record.name} [{record.itemId}]" : $"Preview {source}";
        PreviewBySource.Add(source, preview);
        _sources.Add(source);
        return (parent ?? Object).AddChild(preview);
    }

    static void DestroyPreview(TSource source)
    {
        if (PreviewBySource.Remove(source, out var preview))
            preview.DestroyObject();
    }
}
