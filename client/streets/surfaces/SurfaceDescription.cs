using System.Text.Json.Serialization;

namespace Corvane.Streets;

/// <summary>A kind of surface for the town's ground, such as a road. Nodes and other surfaces refer to it by its alias.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "kind")]
[JsonDerivedType(typeof(AreaSurfaceDescription), "Area")]
[JsonDerivedType(typeof(RoadSurfaceDescription), "Crossroads")]
[JsonDerivedType(typeof(RoadConnectionDescription), "Road")]
[JsonDerivedType(typeof(RoadMarkingDescription), "Marking")]
[JsonDerivedType(typeof(CurbsideDescription), "Curbside")]
public abstract class SurfaceDescription
{
    public string alias = "";

    /// <summary>The name of the picture in the atlas of the streets.</summary>
    [JsonInclude, JsonPropertyName("view")] string? ViewName { get; init; }

    /// <summary>How coarsely curves are drawn. Smaller values keep more points.</summary>
    public float step = .2f;

    /// <summary>The height above the roads, in world units. Negative values are below them.</summary>
    public float y_offset;

    [JsonInclude, JsonPropertyName("connection")] string? ConnectionName { get; init; }

    /// <summary>The radius of a crossroads, or half the width of a marking, in world units. A road is as wide as the smaller of its two crossroads.</summary>
    public float size = .2f;

    [JsonIgnore] public Sprite? view { get; private set; }

    /// <summary>A surface that is drawn beside this one: the roads of a crossroads, or the raised edge of a road or an area. Can be null.</summary>
    [JsonIgnore] public SurfaceDescription? connection { get; set; }

    /// <summary>Whether the surface is only used together with others, such as the marking of a road.</summary>
    [JsonIgnore] public abstract bool isSpecial { get; }

    [JsonIgnore] public abstract Node.NodeType type { get; }

    public Node CreateNode(Vector3 position) => new(this, position);

    /// <summary>Loads the picture, and finds the other surfaces to which this one refers.</summary>
    internal virtual async Task Load(CityBuilderConfig config)
    {
        view = ViewName == null ? null : await App.Assets.LoadAsync<Sprite>(ViewName);
        connection ??= config.Find(ConnectionName);
    }
}

/// <summary>The surface of a paved area. All other kinds of surfaces derive from this class.</summary>
public class AreaSurfaceDescription : SurfaceDescription
{
    /// <summary>How often the surface's picture is repeated per world unit. For roads, X is the number of repetitions across the whole width.</summary>
    public Vector2 scale = Vector2.One;

    public Vector2 offset;

    /// <summary>The rotation of the surface's picture, in degrees. Ignored for roads, crosswalks, markings and raised edges.</summary>
    public float rotate;

    public override bool isSpecial => false;

    public override Node.NodeType type => Node.NodeType.AreaNode;
}

public sealed class RoadSurfaceDescription : AreaSurfaceDescription
{
    [JsonInclude, JsonPropertyName("crossDecorator")] string? CrossDecoratorName { get; init; }

    /// <summary>The marking of a crossroads whose roads form a straight line: a crosswalk, or a dash of the centre line. Can be null.</summary>
    [JsonIgnore] public AreaSurfaceDescription? crossDecorator { get; set; }

    public override Node.NodeType type => Node.NodeType.RoadNode;

    internal override async Task Load(CityBuilderConfig config)
    {
        await base.Load(config);
        crossDecorator ??= (AreaSurfaceDescription?)config.Find(CrossDecoratorName);
    }
}

public sealed class RoadConnectionDescription : AreaSurfaceDescription
{
    [JsonInclude, JsonPropertyName("roadMarking")] string? RoadMarkingName { get; init; }

    [JsonIgnore] public RoadMarkingDescription? roadMarking { get; set; }

    /// <summary>The kind of movement that the road allows besides walking.</summary>
    public MovableMoveType moveType;

    public override bool isSpecial => true;

    public override Node.NodeType type => Node.NodeType.RoadConnectionNode;

    /// <summary>Returns whether the road allows this kind of movement. Pedestrians can use every road.</summary>
    public bool Support(MovableMoveType moveType) => moveType == MovableMoveType.Pedestrian || moveType == this.moveType;

    internal override async Task Load(CityBuilderConfig config)
    {
        await base.Load(config);
        roadMarking ??= (RoadMarkingDescription?)config.Find(RoadMarkingName);
    }
}

public sealed class RoadMarkingDescription : AreaSurfaceDescription
{
    public override bool isSpecial => true;

    public override Node.NodeType type => Node.NodeType.RoadMarking;
}

public sealed class CurbsideDescription : AreaSurfaceDescription
{
    public float width, height;

    /// <summary>The fraction of the picture that is drawn on each side of the raised edge. The rest is drawn on its top.</summary>
    public float uvshift;

    public override Node.NodeType type => Node.NodeType.CurbsideNode;
}
