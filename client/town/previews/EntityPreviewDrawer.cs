namespace Corvane.Town;

/// <summary>Keeps a preview of each thing of one kind, as long as its scene is edited. In the running game it does nothing.</summary>
public abstract class EntityPreviewDrawer : Component, IEditable
{
    static readonly Dictionary<object, EntityPreview> PreviewBySource = [];
    static bool s_inited;

    public static EntityPreview? GetPreview(object source) => PreviewBySource.GetValueOrDefault(source).Alive();

    /// <summary>Those that stand for things of that kind.</summary>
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
        // The next scene may bring previews along, too.
        s_inited = false;
    }

    protected abstract void DestroyPreviews();

    /// <summary>Takes over those that were there before.</summary>
    protected abstract void AddExistingPreviews();

    /// <summary>Takes away those that stand for nothing any more.</summary>
    protected abstract void ClearPreviews();

    /// <summary>Makes those that are missing, and brings all up to date.</summary>
    protected abstract void DrawPreviews();

    protected virtual void InternalAwake() { }

    /// <summary>In all scenes that are edited.</summary>
    protected static T[] FindAll<T>() where T : Component
    {
        var found = new List<T>();
        foreach (var scene in App.Scenes.Loaded)
            if (!scene.IsPlaying)
                found.AddRange(scene.All<T>(inactive: true).ToArray());
        return [.. found];
    }

    private protected static void Register(EntityPreview preview) => PreviewBySource.Add(preview.source, preview);

    private protected static void Adopt(EntityPreview preview) => PreviewBySource[preview.source] = preview;

    private protected static void DestroyPreview(object source)
    {
        if (PreviewBySource.Remove(source, out var preview))
            preview.DestroyObject();
    }
}
