namespace Engine;

/// <summary>The base class of components that draw something, in the world or on a canvas.</summary>
public abstract class Renderer : Component, IWatchesParents
{
    Material[] _materials = [];
    ShaderValues? _values;
    ShaderValues?[] _slotValues = [];
    Bounds _worldBounds;
    int _placeVersion = -1;
    int _lastSeen = -2;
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
        get => _values ??= new();
        set => _values = value;
    }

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
    public Bounds Bounds => OwnBounds;

    public Bounds WorldBounds
    {
        get
        {
            ref readonly var transform = ref Object.LocalToWorld;
            if (_placeVersion != Object.TransformVersion)
            {
                _worldBounds = BoundsAt(transform);
                _placeVersion = Object.TransformVersion;
            }
            return _worldBounds;
        }
    }

    /// <summary>Whether the renderer was drawn in the last frame.</summary>
    public bool IsVisible => _lastSeen >= App.Clock.Frame - 1;

    /// <summary>The renderer's own opacity on a canvas. It is multiplied by that of the canvas groups.</summary>
    internal virtual float Opacity => 1;

    /// <summary>The renderer's index in the <see cref="RendererList"/>, or -1 if it isn't in that list.</summary>
    internal int WorldIndex { get; set; } = -1;

    /// <summary>The nearest running <see cref="RenderGroup"/> on the renderer's object or an ancestor. Null if there is none.</summary>
    internal RenderGroup? Group { get; private set; }

    internal Layer DrawnLayer => Group?.Layer ?? Object.Layer;

    /// <summary>Adds the meshes or triangles of this renderer to the queue. May leave out what the queue's view doesn't show.</summary>
    internal abstract void Collect(DrawQueue queue);

    private protected abstract Bounds OwnBounds { get; }

    /// <summary>Returns the bounds in the world. Override this if the shape doesn't move together with the object.</summary>
    /// <param name="transform">The transformation from the object to the world.</param>
    private protected virtual Bounds BoundsAt(in Matrix4x4 transform) => OwnBounds.Transform(transform);

    /// <summary>Makes the renderer compute its bounds again. Call this after the shape has changed.</summary>
    private protected void ForgetBounds() => _placeVersion = -1;

    internal void MarkSeen(int frame) => _lastSeen = frame;

    internal ShaderValues? OwnValues => _values;
    internal ShaderValues? SlotValuesOrNone(int slot) => slot < _slotValues.Length ? _slotValues[slot] : null;

    internal Material MaterialOf(int slot, Material otherwise) =>
        _materials.Length == 0 ? otherwise : _materials[Math.Min(slot, _materials.Length - 1)];

    internal override void Enter() => FindGroupAndCanvas();

    internal override void Leave()
    {
        _canvas?.MarkContent();
        _canvas = null;
        Group = null;
        App.Graphics.World.Remove(this);
    }

    void IWatchesParents.OnParentsChanged()
    {
        if (IsRunning)
            FindGroupAndCanvas();
    }

    /// <summary>Updates <see cref="Group"/>. Called when a <see cref="RenderGroup"/> on the renderer's object or an ancestor starts or stops running.</summary>
    internal void FindGroup()
    {
        Group = Object.GetAbove<RenderGroup>();
        while (Group is { IsRunning: false })
            Group = Group.Object.Parent?.GetAbove<RenderGroup>();
    }

    void FindGroupAndCanvas()
    {
        FindGroup();
        _canvas?.MarkContent();
        _canvas = Object.GetAbove<Canvas>();
        _canvas?.MarkContent();
        if (_canvas == null)
            App.Graphics.World.Add(this);
        else
            App.Graphics.World.Remove(this);
    }
}
