namespace Corvane.Town;

/// <summary>Creates and updates the previews for one kind of object while their scene is edited. Does nothing in the running game.</summary>
public abstract class EntityPreviewDrawer : Component, IEditable
{
    static readonly Dictionary<object, EntityPreview> PreviewBySource = [];

    /// <summary>Whether the previews that the edited scenes already contained are registered.</summary>
    static bool s_inited;

    public static EntityPreview? GetPreview(object source) => PreviewBySource.GetValueOrDefault(source).Alive();

    /// <summary>Returns the previews of all records or components of this type.</summary>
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
        // Makes the next scene register the previews that it already contains.
        s_inited = false;
    }

    protected abstract void DestroyPreviews();

    /// <summary>Registers the previews that the scene already contains.</summary>
    protected abstract void AddExistingPreviews();

    /// <summary>Removes the previews that are no longer valid.</summary>
    protected abstract void ClearPreviews();

    /// <summary>Creates the missing previews and updates all of them.</summary>
    protected abstract void DrawPreviews();

    protected virtual void InternalAwake() { }

    /// <summary>Returns all components of this type in the scenes that are being edited.</summary>
    protected static T[] FindAll<T>() where T : Component =>
        [.. App.Scenes.Loaded.Where(scene => !scene.IsPlaying).SelectMany(scene => scene.All<T>(inactive: true).ToArray())];

    /// <summary>Adds a new preview. Its source must not have one yet.</summary>
    private protected static void Register(EntityPreview preview) => PreviewBySource.Add(preview.source, preview);

    /// <summary>Adds a preview that the scene already contained. It may be registered already.</summary>
    private protected static void Adopt(EntityPreview preview) => PreviewBySource[preview.source] = preview;

    private protected static void DestroyPreview(object source)
    {
        if (PreviewBySource.Remove(source, out var preview))
            preview.DestroyObject();
    }
}
