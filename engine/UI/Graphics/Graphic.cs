namespace Engine;

/// <summary>Something drawn on a canvas.</summary>
public abstract class Graphic : UIComponent
{
    CanvasVertex[] _vertices = [];
    MeshPart[] _parts = [];
    int _vertexCount, _partCount, _sourceVersion;
    float _builtAt;
    bool _isStale = true;

    public Color Color { get; set => Set(ref field, value, Dirty.Mesh); } = Color.White;

    public Material? Material
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (HasObject)
                Canvas?.MarkContent();
        }
    }

    /// <summary>Stops pointers. By default off for text only.</summary>
    public bool TakesPointers { get; set; } = true;

    /// <summary>Fills the mesh in the rectangle's space. Called only after a change.</summary>
    protected abstract void BuildMesh(UIMesh mesh);

    /// <summary>The mesh was built anew: sizes and lines are right now.</summary>
    public Action? Rebuilt { get; set; }

    /// <summary>Whether a pointer inside the rectangle meets the graphic.</summary>
    protected virtual bool Accepts(Vector2 screenPoint) => true;

    /// <summary>Live, inside the rectangle, accepted, and not cut away by a mask. Doesn't ask what lies in front.</summary>
    public bool IsUnder(Vector2 screenPoint) => IsRunning && Meets(screenPoint) && (Object.Parent == null || HitTest.IsInMasks(Object.Parent, screenPoint));

    public void MarkDirty(Dirty what)
    {
        _isStale |= (what & Dirty.Mesh) != 0;
        if (HasObject)
            Rect.Changed(what);
    }

    /// <summary>For setters: stores a new value and marks what it changes; an equal value costs one comparison.</summary>
    protected void Set<T>(ref T field, T value, Dirty marks)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty(marks);
    }

    protected internal virtual Snapping Snapping => Snapping.None;

    /// <summary>Differs when things outside the graphic, such as the glyphs in the atlas, moved.</summary>
    internal virtual int SourceVersion => 0;

    internal ReadOnlySpan<CanvasVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    internal ReadOnlySpan<MeshPart> Parts => _parts.AsSpan(0, _partCount);

    internal bool Meets(Vector2 screenPoint) => Rect.ContainsScreen(screenPoint) && Accepts(screenPoint);

    /// <summary>What the graphic alone would need.</summary>
    internal virtual Room ContentWidth() => default;

    internal virtual Room ContentHeight(float width) => default;

    /// <summary>Builds the mesh if something changed.</summary>
    /// <param name="mesh">To build it in.</param>
    /// <param name="scale">Pixels per unit: what is made of pixels has to be made anew for another scale.</param>
    internal void Refresh(UIMesh mesh, float scale)
    {
        if (!_isStale && _builtAt == scale && _sourceVersion == SourceVersion)
            return;
        _isStale = false;
        _builtAt = scale;
        mesh.Clear();
        try
        {
            BuildMesh(mesh);
            for (int i = 0; i < Object.ComponentItems.Count; i++)
                if (Object.ComponentItems[i] is IMeshModifier modifier && Object.ComponentItems[i].IsRunning)
                    modifier.Modify(mesh);
        }
        catch (Exception exception)
        {
            // It shows nothing until it changes again; everything else goes on.
            Log.Exception(exception, this);
            mesh.Clear();
        }
        _sourceVersion = SourceVersion;
        Keep(mesh);
        if (Rebuilt is { } rebuilt)
            Guard.Run(rebuilt, this);
    }

    void Keep(UIMesh mesh)
    {
        var parts = mesh.Parts;
        _vertexCount = mesh.Vertices.Length;
        _partCount = parts.Length;
        // Room is kept, so that a label whose number counts down doesn't leave garbage.
        if (_vertices.Length < _vertexCount)
            _vertices = new CanvasVertex[_vertexCount];
        if (_parts.Length < _partCount)
            _parts = new MeshPart[_partCount];
        mesh.CopyTo(_vertices);
        parts.CopyTo(_parts);
    }
}
