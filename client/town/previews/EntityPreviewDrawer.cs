namespace Corvane.Town;

/// <summary>Shows previews of one kind of object, such as buildings on their lots, while a scene is edited. Does nothing in the running game.</summary>
/// <remarks>Derive from <see cref="EntityPreviewDrawer{TSource, TPreview}"/>, which implements everything except <see cref="DrawPreviews"/>.</remarks>
public abstract class EntityPreviewDrawer : Component, IEditable
{
    /// <summary>The previews of all drawers, by the record or component that they show.</summary>
    private protected static readonly Dictionary<object, EntityPreview> PreviewBySource = [];

    /// <summary>Whether all drawers have registered the previews that their scenes already contained. False again after a drawer was destroyed.</summary>
    static bool s_inited;

    public static EntityPreview? GetPreview(object source) => PreviewBySource.GetValueOrDefault(source).Alive();

    /// <summary>Returns the previews of all records or components of this type. One that was just destroyed is included until the next update.</summary>
    public static IEnumerable<EntityPreview> GetPreviews<T>() => PreviewBySource.Where(entry => entry.Key is T).Select(entry => entry.Value);

    void IEditable.EditorUpdate()
    {
        if (!s_inited)
        {
            s_inited = true;
            foreach (var drawer in FindAll<EntityPreviewDrawer>())
                drawer.AddExistingPreviews();
        }
        ClearPreviews();
        DrawPreviews();
    }

    protected override void OnCreate()
    {
        if (Object.Scene is { IsPlaying: false })
            InternalAwake();
    }

    protected override void OnDestroy()
    {
        DestroyPreviews();
        // The next scene may already contain previews. Drawers of open scenes register theirs again, which changes nothing.
        s_inited = false;
    }

    /// <summary>Prepares the drawer for its first update. Unlike <see cref="OnCreate"/>, this is never called in the running game.</summary>
    protected virtual void InternalAwake() { }

    protected abstract void DestroyPreviews();

    /// <summary>Registers the previews that the scene already contains.</summary>
    protected abstract void AddExistingPreviews();

    /// <summary>Removes the previews that are no longer valid.</summary>
    protected abstract void ClearPreviews();

    /// <summary>Creates the missing previews and updates all of them.</summary>
    protected abstract void DrawPreviews();

    /// <summary>Returns all components of this type in the scenes that are being edited.</summary>
    protected static T[] FindAll<T>() where T : Component =>
        [.. App.Scenes.Loaded.Where(scene => !scene.IsPlaying).SelectMany(scene => scene.All<T>(inactive: true).ToArray())];
}
