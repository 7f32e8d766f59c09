namespace Engine;

/// <summary>Draws something in the world.</summary>
public abstract class Renderer : Component, IWatchesParents
{
    Material[] _materials = [];
    ShaderValues? _values;
    ShaderValues?[] _slotValues = [];
    Bounds _worldBounds;
    int _placeVersion = -1;
    int _lastSeen = -2;
    Canvas? _canvas;

    /// <summary>Shared, never copied: change looks through <see cref="Values"/>. One per submesh; the last serves the rest.</summary>
    public IReadOnlyList<Material> Materials
    {
        get => _materials;
        set => _materials = [.. value];
    }

    /// <summary>Short for <see cref="Materials"/> with one entry.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => _materials = value == null ? [] : [value];
    }

    /// <summary>This renderer's own values, made when first read. May be shared with others.</summary>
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

    /// <summary>Left out of the tint, outline and bounds of its <see cref="RenderGroup"/>.</summary>
    public bool IgnoresGroup { get; set; }

    /// <summary>In the object's own space.</summary>
    public Bounds Bounds => OwnBounds;

    public Bounds WorldBounds
    {
        get
        {
            ref readonly var place = ref Object.LocalToWorld;
            if (_placeVersion != Object.PlaceVersion)
            {
                _worldBounds = BoundsAt(place);
                _placeVersion = Object.PlaceVersion;
            }
            return _worldBounds;
        }
    }

    /// <summary>Some camera drew it in the last frame.</summary>
    public bool IsVisible => _lastSeen >= App.Clock.Frame - 1;

    /// <summary>On canvases, besides that of the groups above.</summary>
    internal virtual float Opacity => 1;

    /// <summary>Place in the list of what stands in the world, or -1.</summary>
    internal int WorldIndex { get; set; } = -1;

    /// <summary>The nearest group above that is switched on, unless it is ignored.</summary>
    internal RenderGroup? Group { get; private set; }

    internal Layer DrawnLayer => Group?.Layer ?? Object.Layer;

    /// <summary>Hands over what the view shows of it.</summary>
    internal abstract void Collect(DrawQueue queue);

    private protected abstract Bounds OwnBounds { get; }

    /// <summary>Override where the shape isn't bound to the object's place.</summary>
    private protected virtual Bounds BoundsAt(in Matrix4x4 place) => OwnBounds.Transform(place);

    /// <summary>Call after a change of the shape.</summary>
    private protected void ForgetBounds() => _placeVersion = -1;

    internal void MarkSeen(int frame) => _lastSeen = frame;

    internal ShaderValues? OwnValues => _values;
    internal ShaderValues? SlotValuesOrNone(int slot) => slot < _slotValues.Length ? _slotValues[slot] : null;

    internal Material MaterialOf(int slot, Material otherwise) =>
        _materials.Length == 0 ? otherwise : _materials[Math.Min(slot, _materials.Length - 1)];

    internal override void Enter() => FindPlace();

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
            FindPlace();
    }

    /// <summary>A group above came or went.</summary>
    internal void FindGroup()
    {
        Group = Object.GetAbove<RenderGroup>();
        while (Group is { IsRunning: false })
            Group = Group.Object.Parent?.GetAbove<RenderGroup>();
    }

    void FindPlace()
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
