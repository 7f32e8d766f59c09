namespace Engine;

/// <summary>The base of UI components that are drawn on a canvas, such as images, text and shapes.</summary>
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

    /// <summary>Whether the graphic receives pointer events and keeps them from objects behind it. Labels don't by default.</summary>
    public bool TakesPointers { get; set; } = true;

    /// <summary>Adds the graphic's triangles to the mesh, relative to the pivot of <see cref="UIComponent.Rect"/>. Only called after a change.</summary>
    protected abstract void BuildMesh(UIMesh mesh);

    /// <summary>Called after the mesh was rebuilt, when sizes and line breaks are up to date.</summary>
    public Action? Rebuilt { get; set; }

    /// <summary>Returns whether the graphic is hit at a screen position inside its rectangle. Override this for graphics of other shapes.</summary>
    protected virtual bool Accepts(Vector2 screenPoint) => true;

    /// <summary>Returns whether the graphic is active and covers a screen position, and no mask hides it there. Ignores objects in front of it.</summary>
    public bool IsUnder(Vector2 screenPoint) => IsRunning && Meets(screenPoint) && (Object.Parent == null || HitTest.IsInMasks(Object.Parent, screenPoint));

    public void MarkDirty(Dirty what)
    {
        _isStale |= (what & Dirty.Mesh) != 0;
        if (HasObject)
            Rect.Changed(what);
    }

    /// <summary>Stores the new value of a property and marks what must be rebuilt. Does nothing if the value is the same.</summary>
    protected void Set<T>(ref T field, T value, Dirty marks)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty(marks);
    }

    protected internal virtual Snapping Snapping => Snapping.None;

    /// <summary>A number that changes when the mesh must be rebuilt although the graphic is the same, for example after the glyph atlas was cleared.</summary>
    internal virtual int SourceVersion => 0;

    internal ReadOnlySpan<CanvasVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    internal ReadOnlySpan<MeshPart> Parts => _parts.AsSpan(0, _partCount);

    internal bool Meets(Vector2 screenPoint) => Rect.ContainsScreen(screenPoint) && Accepts(screenPoint);

    /// <summary>Returns the width that the graphic itself needs, without its children.</summary>
    internal virtual NeededLength ContentWidth() => default;

    internal virtual NeededLength ContentHeight(float width) => default;

    /// <summary>Rebuilds the graphic's triangles if something has changed.</summary>
    /// <param name="mesh">The mesh in which the triangles are built. The graphic copies the result, so the mesh can be reused.</param>
    /// <param name="scale">Pixels per UI unit. Another scale requires new triangles, since text and shapes are drawn for exact pixel sizes.</param>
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
            // This graphic stays invisible until it changes again. All others are still drawn.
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
        // The arrays never shrink, so that a label with a countdown doesn't allocate each time.
        if (_vertices.Length < _vertexCount)
            _vertices = new CanvasVertex[_vertexCount];
        if (_parts.Length < _partCount)
            _parts = new MeshPart[_partCount];
        mesh.CopyTo(_vertices);
        parts.CopyTo(_parts);
    }
}
