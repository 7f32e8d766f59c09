namespace Engine;

/// <summary>Sets shader values, the layer, the sorting order and an outline for all renderers on its object and the descendants.</summary>
/// <remarks>Renderers that are added later belong to the group automatically. If groups are nested, a renderer belongs only to the innermost one.</remarks>
public sealed class RenderGroup : Component
{
    ItemList<Renderer> _renderers = new();
    int _branchVersion = -1;

    /// <summary>Shader values for all renderers of the group, such as a tint.</summary>
    public ShaderValues Values { get; } = new();

    /// <summary>The layer on which all renderers of the group are drawn. With null, each uses the layer of its own object.</summary>
    public Layer? Layer { get; set; }

    /// <summary>A number that is added to the <see cref="Renderer.SortingOrder"/> of each renderer.</summary>
    public int SortingOffset { get; set; }

    /// <summary>All renderers on the group's object and its descendants, including inactive ones. The list is updated when it is read.</summary>
    public LiveList<Renderer> Renderers
    {
        get
        {
            if (_branchVersion != Object.BranchVersion)
                Collect();
            return new(_renderers);
        }
    }

    /// <summary>The box around all active renderers, in the group's own space. Also works before the object is in a scene.</summary>
    /// <remarks>Leaves out particles, trails and renderers with <see cref="Renderer.IgnoresGroup"/>.</remarks>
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

    /// <summary>Draws a line around the group. The line stays visible where other objects hide the group. Has no effect on a canvas.</summary>
    /// <param name="color">The colour of the line.</param>
    /// <param name="width">The width of the line in pixels. 0 removes it.</param>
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
