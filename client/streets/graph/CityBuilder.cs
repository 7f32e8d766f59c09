namespace Corvane.Streets;

/// <summary>Contains the graph of the town's streets, and draws it. The other parts edit the graph, find paths, and find the streets of the town.</summary>
/// <remarks>Add it to a scene only after <see cref="CityBuilderConfig.Init"/> has completed. The object can be moved, but not rotated or scaled.</remarks>
public sealed partial class CityBuilder : Component, IPathProvider, IEditable
{
    /// <summary>Flags for the parts of the streets to draw. The surfaces of paved areas have no flag, because they are always drawn.</summary>
    [Flags]
    public enum VisibleModes
    {
        Road = 1,
        Curbside = 2,
        RoadMarking = 4,

        /// <summary>Draws the bicycle paths, too. In the game they are invisible.</summary>
        ShowBycicle = 8,

        All = Road | Curbside | RoadMarking,
    }

    readonly List<Node> _nodes;
    readonly CityPolygonCombiner _combiner = new();

    /// <summary>The parent of the objects that show the nodes.</summary>
    readonly SceneObject _roadHolder = new("Roads");

    public CityBuilder(IEnumerable<Node>? nodes = null)
    {
        _nodes = [.. nodes ?? []];
        FixOwner();
        Children = [_roadHolder];
    }

    /// <summary>All nodes. Each crossroads comes before its roads, because they can only be drawn after it.</summary>
    public IReadOnlyList<Node> Nodes => _nodes;

    /// <summary>The parts that <see cref="Refresh"/> draws. The first drawing, when the object is added to a scene, always contains all parts.</summary>
    public VisibleModes mode { get; set; } = VisibleModes.All;

    public IEnumerable<Mesh> Meshes => _nodes.Select(node => node.Polygon?.Mesh).OfType<Mesh>();

    /// <summary>The node with this index in <see cref="Nodes"/>, or null.</summary>
    public Node? this[int index] => _nodes.At(index);

    public void Refresh() => Rebuild(forceRebuild: true, mode);

    /// <summary>Draws the nodes that have changed. If it is forced, draws all nodes again, and the areas that are children of this object.</summary>
    /// <param name="mode">The parts to draw, instead of those that the property with this name chooses for <see cref="Refresh"/>.</param>
    public void Rebuild(bool forceRebuild, VisibleModes mode)
    {
        if (IsDestroyed)
            return;
        // The objects of all nodes are created again below, except those of roads that have lost an end.
        if (forceRebuild)
            _roadHolder.DestroyChildren();
        CityBuilderConfig.instance!.UpdateShader();
        foreach (var polygon in _combiner.Rebuild(_nodes, forceRebuild, mode))
            if (polygon.SceneObject.Alive() == null)
                polygon.SceneObject = _roadHolder.AddChild(new SceneObject("Road"));
        foreach (var area in Object.AllBelow<IBuilder>(inactive: true))
            area.Rebuild(forceRebuild);
    }

    /// <summary>Tells all nodes that this is their graph, so that they find their neighbours.</summary>
    public void FixOwner() => _nodes.ForEach(node => node.SetOwner(this));

    protected override void OnCreate()
    {
        AddBuilder(this); // for GetBuilder
        Rebuild(forceRebuild: true, VisibleModes.All);
    }

    protected override void OnDestroy() => _nodes.ForEach(node => node.DestroyPolygon());
}
