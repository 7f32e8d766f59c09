namespace Corvane.Streets;

/// <summary>Contains the graph of the town's streets, draws them, and finds paths through them.</summary>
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

    static readonly List<CityBuilder> BuildersList = [];
    static bool s_needRebuild;

    readonly CityPolygonCombiner _combiner = new();
    readonly SceneObject _roadHolder = new("Roads");

    public CityBuilder(IEnumerable<Node>? nodes = null)
    {
        Nodes = [.. nodes ?? []];
        Children = [_roadHolder];
        FixOwner();
    }

    /// <summary>All nodes. Crossroads must come before the roads that connect them. Use only the methods of this class to change the list.</summary>
    public List<Node> Nodes { get; }

    /// <summary>The parts that <see cref="Refresh"/> draws. The first drawing, when the object is added to a scene, always contains all parts.</summary>
    public VisibleModes mode { get; set; } = VisibleModes.All;

    public IEnumerable<Mesh> Meshes => Nodes.Select(node => node.Polygon?.Mesh).OfType<Mesh>();

    public Node? this[int index] => (uint)index < (uint)Nodes.Count ? Nodes[index] : null;

    /// <summary>Returns the streets of the current scene, or null if it has none.</summary>
    /// <param name="onlyEditables">Whether to return only streets that are being edited, not those of the running game.</param>
    public static CityBuilder? GetBuilder(bool onlyEditables = false)
    {
        // Uses no lambda, because this method can be called in every frame, and a lambda would allocate memory.
        foreach (var builder in BuildersList)
            if (!builder.IsDestroyed && !(onlyEditables && builder.Object.Scene is { IsPlaying: true }))
                return builder;
        return null;
    }

    /// <summary>Draws all streets again in the next frame. Further calls before that have no effect.</summary>
    public static async Task Rebuild()
    {
        if (s_needRebuild)
            return;
        s_needRebuild = true;
        using (new Finally(() => s_needRebuild = false))
            await 0f;
        RebuildNow();
    }

    public static void RebuildNow()
    {
        foreach (var builder in BuildersList.ToArray())
            if (!builder.IsDestroyed)
                builder.Refresh();
    }

    public void Refresh() => Rebuild(forceRebuild: true, mode);

    /// <summary>Draws the given parts of all nodes that have changed. If it is forced, draws the unchanged nodes again, too.</summary>
    public void Rebuild(bool forceRebuild, VisibleModes mode)
    {
        if (IsDestroyed)
            return;
        if (forceRebuild)
            _roadHolder.DestroyChildren();
        FixOwner();
        CityBuilderConfig.instance!.UpdateShader();
        foreach (var polygon in _combiner.Rebuild(Nodes, forceRebuild, mode))
            if (polygon.SceneObject.Alive() == null)
                polygon.SceneObject = _roadHolder.AddChild(new SceneObject("Road"));
        foreach (var area in Object.AllBelow<IBuilder>(inactive: true))
            area.Rebuild(forceRebuild);
    }

    /// <summary>Tells all nodes that this is their graph, so that they find their neighbours.</summary>
    public void FixOwner()
    {
        foreach (var node in Nodes)
            node.SetOwner(this);
    }

    protected override void OnCreate()
    {
        AddBuilder(this);
        Rebuild(forceRebuild: true, VisibleModes.All);
    }

    static void AddBuilder(CityBuilder builder)
    {
        BuildersList.RemoveAll(other => other.IsDestroyed);
        BuildersList.Add(builder);
    }

    protected override void OnDestroy()
    {
        BuildersList.Remove(this);
        foreach (var node in Nodes)
            node.DestroyPolygon();
    }
}
