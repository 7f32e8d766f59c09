namespace Corvane.Town;

/// <summary>Creates and removes the previews of one class of objects, such as lots, while their scene is edited.</summary>
/// <typeparam name="TSource">The class of the objects that the previews show.</typeparam>
/// <typeparam name="TPreview">The class of the previews.</typeparam>
public abstract class EntityPreviewDrawer<TSource, TPreview> : EntityPreviewDrawer where TSource : class where TPreview : EntityPreview<TSource>, new()
{
    /// <summary>The previews of this drawer, by the objects that they show.</summary>
    readonly Dictionary<TSource, TPreview> _previews = [];

    /// <inheritdoc cref="EntityPreviewDrawer.GetPreview"/>
    public static TPreview? GetPreview(TSource source) => (TPreview?)EntityPreviewDrawer.GetPreview(source);

    /// <summary>Returns this drawer's preview of an object, or null if it must be created. Faster than <see cref="GetPreview"/>.</summary>
    protected TPreview? FindOwn(TSource source) => _previews.GetValueOrDefault(source).Alive();

    protected override void DestroyPreviews()
    {
        foreach (var preview in _previews.Values)
            preview.DestroyObject();
        _previews.Clear();
    }

    protected override void AddExistingPreviews() => AddExistingPreviews(Object);

    protected void AddExistingPreviews(SceneObject root)
    {
        foreach (var preview in root.AllBelow<TPreview>(inactive: true))
            _previews[preview.source] = preview;
    }

    /// <summary>Removes only the previews that are no longer valid, for example because their objects were deleted.</summary>
    protected override void ClearPreviews()
    {
        foreach (var (source, preview) in _previews.Where(entry => entry.Value.Alive() is not { IsValid: true }).ToArray())
        {
            preview.DestroyObject();
            _previews.Remove(source);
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
        _previews.Add(source, preview);
        return (parent ?? Object).AddChild(preview);
    }
}
