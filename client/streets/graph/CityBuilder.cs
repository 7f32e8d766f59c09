namespace Corvane.Streets;

/// <summary>Holds the graph of the town's streets, draws it, and finds ways through it.</summary>
/// <remarks>Add it to a scene when <see cref="CityBuilderConfig.Init"/> is done. It may be moved, but not turned or scaled.</remarks>
public sealed partial class CityBuilder : Component, IPathProvider, IEditable
{
    /// <summary>What is drawn of it. The surfaces of areas always are.</summary>
    [Flags]
    public enum VisibleModes
    {
        Road = 1,
        Curbside = 2,
        RoadMarking = 4,

        /// <summary>Also ways for bicycles, which else are only ridden on.</summary>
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

    /// <summary>Crossroads stand before the roads that join them. Change the list through the methods only.</summary>
    public List<Node> Nodes { get; }

    /// <summary>How it is drawn unless somebody asks for something else.</summary>
    public VisibleModes mode { get; set; } = VisibleModes.All;

    public IEnumerable<Mesh> Meshes => Nodes.Select(node => node.Polygon?.Mesh).OfType<Mesh>();

    /// <summary>None when there is no such number.</summary>
    public Node? this[int index] => (uint)index < (uint)Nodes.Count ? Nodes[index] : null;

    /// <summary>The one of the scene that is shown; none when it has no streets.</summary>
    /// <param name="onlyEditables">Leaves out the streets of a game that runs.</param>
    public static CityBuilder? GetBuilder(bool onlyEditables = false)
    {
        // Asked in every frame: a closure would allocate.
        foreach (var builder in BuildersList)
            if (!builder.IsDestroyed && !(onlyEditables && builder.Object.Scene is { IsPlaying: true }))
                return builder;
        return null;
    }

    /// <summary>Draws all of them anew in the next frame, however many ask for it.</summary>
    public static async Task Rebuild()
    {
        if (s_needRebuild)
            return;
        s_needRebuild = true;
        try
        {
            await 0f;
        }
        finally
        {
            s_needRebuild = false;
        }
        RebuildNow();
    }

    public static void RebuildNow()
    {
        foreach (var builder in BuildersList.ToArray())
            if (!builder.IsDestroyed)
                builder.Refresh();
    }

    public void Refresh() => Rebuild(forceRebuild: true, mode);

    /// <summary>Draws what has changed.</summary>
    /// <param name="forceRebuild">Also all that hasn't.</param>
    /// <param name="mode">What to draw of it.</param>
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
