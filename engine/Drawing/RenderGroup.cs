namespace Engine;

/// <summary>Changes the look of every renderer below as one: one write, however many renderers there are.</summary>
/// <remarks>Renderers added later join by themselves. Groups nest; the nearest one counts.</remarks>
public sealed class RenderGroup : Component
{
    ItemList<Renderer> _renderers = new();
    int _branchVersion = -1;

    /// <summary>Values for all renderers below, such as a tint.</summary>
    public ShaderValues Values { get; } = new();

    /// <summary>Draws all renderers below on this layer. Null leaves each on its own.</summary>
    public Layer? Layer { get; set; }

    /// <summary>Added to each renderer's own order.</summary>
    public int SortingOffset { get; set; }

    /// <summary>Collected when first read after a change below.</summary>
    public LiveList<Renderer> Renderers
    {
        get
        {
            if (_branchVersion != Object.BranchVersion)
                Collect();
            return new(_renderers);
        }
    }

    /// <summary>Box around the renderers that are switched on, in the group's own space, without particles and trails. Works in loose trees.</summary>
    public Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Empty;
            if (!Matrix4x4.Invert(Object.LocalToWorld, out var toGroup))
                return bounds;
            foreach (var renderer in Renderers)
                if (renderer is not (Particles or TrailRenderer) && !renderer.IgnoresGroup && IsOn(renderer) && !renderer.Bounds.IsEmpty)
                    bounds = bounds.Join(renderer.Bounds.Transform(renderer.Object.LocalToWorld * toGroup));
            return bounds;
        }
    }

    internal Color OutlineColor { get; private set; }
    internal float OutlineWidth { get; private set; }

    /// <summary>Width in pixels; 0 draws none. Seen through whatever stands before the group. Not for what lies on a canvas.</summary>
    public void SetOutline(Color color, float width)
    {
        OutlineColor = color;
        OutlineWidth = width;
        if (IsRunning)
            ListOutline();
    }

    internal override void Enter()
    {
        ListOutline();
        TellRenderers();
    }

    internal override void Leave()
    {
        App.Graphics.Outlines.Remove(this);
        TellRenderers();
    }

    void ListOutline()
    {
        App.Graphics.Outlines.Remove(this);
        if (OutlineWidth > 0)
            App.Graphics.Outlines.Add(this);
    }

    void TellRenderers()
    {
        foreach (var renderer in Renderers)
            if (renderer.IsRunning)
                renderer.FindGroup();
    }

    void Collect()
    {
        _renderers = new();
        foreach (var renderer in Object.AllBelow<Renderer>(inactive: true))
            _renderers.Add(renderer);
        _branchVersion = Object.BranchVersion;
    }

    bool IsOn(Renderer renderer)
    {
        if (!renderer.Enabled)
            return false;
        for (var at = renderer.Object; at != null && at != Object; at = at.Parent)
            if (!at.Active)
                return false;
        return true;
    }
}
