namespace Corvane.Town;

/// <summary>Shows previews of one kind of object, such as buildings on their lots, while a scene is edited. Does nothing in the running game.</summary>
/// <remarks>Derive from <see cref="EntityPreviewDrawer{TSource, TPreview}"/>, which implements everything except <see cref="DrawPreviews"/>.</remarks>
public abstract class EntityPreviewDrawer : Component, IEditable
{
    bool _isPrepared;

    /// <summary>Returns the preview of a record or component, or null. Searches all scenes that are being edited.</summary>
    public static EntityPreview? GetPreview(object source) => GetPreviews<object>().FirstOrDefault(preview => preview.source.Equals(source));

    /// <summary>Returns the previews of all records or components of this type. Searches all scenes that are being edited.</summary>
    public static IEnumerable<EntityPreview> GetPreviews<T>() => FindAll<EntityPreview>().Where(preview => preview.source is T);

    void IEditable.EditorUpdate()
    {
        if (!_isPrepared)
        {
            _isPrepared = true;
            InternalAwake();
            AddExistingPreviews();
        }
        ClearPreviews();
        DrawPreviews();
    }

    protected override void OnDestroy() => DestroyPreviews();

    /// <summary>Prepares the drawer for its first update, for example by finding the objects to which it adds previews.</summary>
    protected virtual void InternalAwake() { }

    /// <summary>Takes over the previews that the scene already contains, so that they aren't created again.</summary>
    protected abstract void AddExistingPreviews();

    /// <summary>Removes the previews that are no longer valid.</summary>
    protected abstract void ClearPreviews();

    /// <summary>Creates the missing previews and updates all of them.</summary>
    protected abstract void DrawPreviews();

    /// <summary>Removes all previews of this drawer.</summary>
    protected abstract void DestroyPreviews();

    /// <summary>Returns all components of this type in the scenes that are being edited.</summary>
    protected static T[] FindAll<T>() where T : Component =>
        [.. App.Scenes.Loaded.Where(scene => !scene.IsPlaying).SelectMany(scene => scene.All<T>(inactive: true).ToArray())];
}
