namespace Engine;

/// <summary>The base class of components that draw something, in the world or on a canvas.</summary>
public abstract class Renderer : Component, IWatchesParents
{
    Material[] _materials = [];

    /// <summary>The shader values of each submesh. Null for submeshes without their own values.</summary>
    ShaderValues?[] _slotValues = [];

    Bounds _worldBounds;

    /// <summary>The <see cref="SceneObject.TransformVersion"/> for which the world bounds were computed. Null if they are outdated.</summary>
    int? _boundsVersion;

    /// <summary>The last frame in which the renderer was drawn. Null if it has never been drawn.</summary>
    int? _lastDrawn;

    /// <summary>The canvas that draws the renderer. Null in the world, and while the renderer isn't running.</summary>
    Canvas? _canvas;

    /// <summary>The materials, one for each submesh. Any further submeshes use the last one.</summary>
    /// <remarks>Other renderers may use the same materials. To change the look of a single renderer, set its <see cref="Values"/>.</remarks>
    public IReadOnlyList<Material> Materials
    {
        get => _materials;
        set => _materials = [.. value];
    }

    /// <summary>The first material, or null. Setting this property replaces all <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => _materials = value == null ? [] : [value];
    }

    /// <summary>Shader values for the whole renderer. They take precedence over those of its materials. Several renderers can share one set.</summary>
    public ShaderValues Values
    {
        get => ValuesOrNull ??= new();
        set => ValuesOrNull = value;
    }

    /// <summary>Returns the shader values for a single submesh, which can be changed. They take precedence over <see cref="Values"/>.</summary>
    /// <param name="slot">The index of the submesh.</param>
    public ShaderValues SlotValues(int slot)
    {
        if (slot >= _slotValues.Length)
            Array.Resize(ref _slotValues, slot + 1);
        return _slotValues[slot] ??= new();
    }

    public SortingLayer SortingLayer { get; set; }
    public int SortingOrder { get; set; }
    public bool CastsShadow { get; set; }

    /// <summary>Whether the renderer ignores the shader values of its <see cref="RenderGroup"/>, and is left out of the group's outline and bounds.</summary>
    public bool IgnoresGroup { get; set; }

    /// <summary>The box around the drawn shape, in the object's own space.</summary>
    public abstract Bounds Bounds { get; }

    public Bounds WorldBounds
    {
        get
        {
            // Read first, because this updates the object's TransformVersion.
            ref readonly var transform = ref Object.LocalToWorld;
            if (_boundsVersion != Object.TransformVersion)
            {
                _worldBounds = BoundsAt(transform);
                _boundsVersion = Object.TransformVersion;
            }
            return _worldBounds;
        }
    }

    /// <summary>Whether the renderer was drawn in the last frame.</summary>
    public bool IsVisible => _lastDrawn >= App.Clock.Frame - 1;

    // Members for derived classes.

    /// <summary>The renderer's own opacity on a canvas. It is multiplied by that of the canvas groups.</summary>
    internal virtual float Opacity => 1;

    /// <summary>Adds the meshes or triangles of this renderer to the queue. May leave out what the queue's view doesn't show.</summary>
    internal abstract void Collect(DrawQueue queue);

    /// <summary>Returns the bounds in the world. Override this if the shape doesn't move together with the object.</summary>
    /// <param name="transform">The transformation from the object to the world.</param>
    private protected virtual Bounds BoundsAt(in Matrix4x4 transform) => Bounds.Transform(transform);

    /// <summary>Makes the renderer compute its bounds again. Call this after the shape has changed.</summary>
    private protected void ForgetBounds() => _boundsVersion = null;

    // Members for the rest of the engine.

    /// <summary>The renderer's index in the <see cref="RendererList"/>, or -1 if it isn't in that list.</summary>
    internal int WorldIndex { get; set; } = -1;

    /// <summary>The nearest running <see cref="RenderGroup"/> on the renderer's object or an ancestor. Null if there is none.</summary>
    internal RenderGroup? Group { get; private set; }

    internal Layer DrawnLayer => Group?.Layer ?? Object.Layer;

    /// <summary>The <see cref="Values"/>, or null if they were never used.</summary>
    internal ShaderValues? ValuesOrNull { get; private set; }

    /// <summary>Returns the <see cref="SlotValues"/> of a submesh, or null if they were never used.</summary>
    internal ShaderValues? SlotValuesOrNull(int slot) => slot < _slotValues.Length ? _slotValues[slot] : null;

    /// <summary>Returns the material of a submesh, or another one if the renderer has no materials.</summary>
    internal Material MaterialOf(int slot, Material otherwise) =>
        _materials.Length == 0 ? otherwise : _materials[Math.Min(slot, _materials.Length - 1)];

    internal void MarkDrawn(int frame) => _lastDrawn = frame;

    /// <summary>Updates <see cref="Group"/>. Called when a <see cref="RenderGroup"/> on the renderer's object or an ancestor starts or stops running.</summary>
    internal void FindGroup()
    {
        Group = Object.GetAbove<RenderGroup>();
        while (Group is { IsRunning: false })
            Group = Group.Object.Parent?.GetAbove<RenderGroup>();
    }

    internal override void Enter() => FindGroupAndCanvas();

    internal override void Leave()
    {
        SetCanvas(null);
        Group = null;
        App.Graphics.World.Remove(this);
    }

    void IWatchesParents.OnParentsChanged()
    {
        if (IsRunning)
            FindGroupAndCanvas();
    }

    void FindGroupAndCanvas()
    {
        FindGroup();
        SetCanvas(Object.GetAbove<Canvas>());
        if (_canvas == null)
            App.Graphics.World.Add(this);
        else
            App.Graphics.World.Remove(this);
    }

    /// <summary>Sets the canvas, and makes the old and the new one update what they draw.</summary>
    void SetCanvas(Canvas? canvas)
    {
        _canvas?.MarkContent();
        _canvas = canvas;
        _canvas?.MarkContent();
    }
}
