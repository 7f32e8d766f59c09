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

    /// <summary>How coarsely the curves of markings and paved areas are drawn. Smaller values keep more points. An area's own quality has priority.</summary>
    public float step = .2f;

    /// <summary>The height above the roads, in world units. Negative values are below them.</summary>
    public float y_offset;

    /// <summary>The radius of a crossroads, at which its roads begin, or half the width of a marking, in world units. Other surfaces don't use it.</summary>
    public float size = .2f;

    // References to pictures and other surfaces have two properties: the object, which is available after loading, and its name in the content file.

    /// <summary>The picture in the atlas of the streets. Null for surfaces that players never see.</summary>
    [JsonIgnore] public Sprite? view { get; private set; }
    [JsonInclude, JsonPropertyName("view")] string? ViewName { get; init; }

    /// <summary>The kerb of a road or a paved area. For a crossroads, the surface of new roads. Can be null.</summary>
    [JsonIgnore] public SurfaceDescription? connection => CityBuilderConfig.instance!.Find<SurfaceDescription>(ConnectionName);
    [JsonInclude, JsonPropertyName("connection")] string? ConnectionName { get; init; }

    /// <summary>Whether the surface is a road between two crossroads, or its marking.</summary>
    [JsonIgnore] public bool isSpecial => type is Node.NodeType.RoadConnectionNode or Node.NodeType.RoadMarking;
    [JsonIgnore] public abstract Node.NodeType type { get; }

    public Node CreateNode(Vector3 position) => new(this, position);
    internal async Task LoadView() => view = ViewName == null ? null : await App.Assets.LoadAsync<Sprite>(ViewName);
}

/// <summary>The surface of a paved area or a crosswalk. All other kinds derive from it, because their pictures can be scaled and moved, too.</summary>
public class AreaSurfaceDescription : SurfaceDescription
{
    /// <summary>How often the picture is repeated per world unit.</summary>
    /// <remarks>Across a road, marking or kerb, X is the total number. On a crosswalk, both X and Y are total numbers.</remarks>
    public Vector2 scale = Vector2.One;

    /// <summary>How far the picture is moved. 1 is its whole width or height.</summary>
    public Vector2 offset;

    /// <summary>The rotation of the picture, in degrees. Only paved areas and crossroads use it.</summary>
    public float rotate;

    public override Node.NodeType type { get; }

    public AreaSurfaceDescription() : this(Node.NodeType.AreaNode) { }
    private protected AreaSurfaceDescription(Node.NodeType type) => this.type = type;
}

/// <summary>The surface of a crossroads. The marking of its <see cref="SurfaceDescription.connection"/> can continue across the crossroads.</summary>
public sealed class RoadSurfaceDescription() : AreaSurfaceDescription(Node.NodeType.RoadNode)
{
    /// <summary>The marking of a crossroads whose roads form a straight line: a crosswalk, or a dash of the centre line. Can be null.</summary>
    [JsonIgnore] public AreaSurfaceDescription? crossDecorator => CityBuilderConfig.instance!.Find<AreaSurfaceDescription>(CrossDecoratorName);
    [JsonInclude, JsonPropertyName("crossDecorator")] string? CrossDecoratorName { get; init; }
}

/// <summary>The surface of a road between two crossroads. The road is as wide as the smaller one.</summary>
public sealed class RoadConnectionDescription() : AreaSurfaceDescription(Node.NodeType.RoadConnectionNode)
{
    [JsonIgnore] public RoadMarkingDescription? roadMarking => CityBuilderConfig.instance!.Find<RoadMarkingDescription>(RoadMarkingName);
    [JsonInclude, JsonPropertyName("roadMarking")] string? RoadMarkingName { get; init; }

    /// <summary>The kind of movement that the road allows besides walking.</summary>
    public MovableMoveType moveType;

    /// <summary>Returns whether the road allows this kind of movement. Pedestrians can use every road.</summary>
    public bool Support(MovableMoveType moveType) => moveType == MovableMoveType.Pedestrian || moveType == this.moveType;
}

/// <summary>The line along the centre of a road.</summary>
public sealed class RoadMarkingDescription() : AreaSurfaceDescription(Node.NodeType.RoadMarking);

/// <summary>A raised edge, such as a kerb.</summary>
public sealed class CurbsideDescription() : AreaSurfaceDescription(Node.NodeType.CurbsideNode)
{
    /// <summary>The size of the edge's cross-section, in world units.</summary>
    public float width, height;

    /// <summary>The fraction of the picture that is drawn on each side of the raised edge. The rest is drawn on its top.</summary>
    public float uvshift;
}
