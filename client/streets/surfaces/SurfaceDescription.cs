using System.Text.Json.Serialization;

namespace Corvane.Streets;

/// <summary>What a part of the town's ground is made of. Others name it by its alias.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "kind")]
[JsonDerivedType(typeof(AreaSurfaceDescription), "Area")]
[JsonDerivedType(typeof(RoadSurfaceDescription), "Crossroads")]
[JsonDerivedType(typeof(RoadConnectionDescription), "Road")]
[JsonDerivedType(typeof(RoadMarkingDescription), "Marking")]
[JsonDerivedType(typeof(CurbsideDescription), "Curbside")]
public abstract class SurfaceDescription
{
    public string alias = "";

    /// <summary>Its picture in the atlas of streets.</summary>
    [JsonInclude, JsonPropertyName("view")] string? ViewName { get; init; }

    /// <summary>Finer for smaller steps.</summary>
    public float step = .2f;

    /// <summary>How far it lies above the ground.</summary>
    public float y_offset;

    [JsonInclude, JsonPropertyName("connection")] string? ConnectionName { get; init; }

    /// <summary>Radius of a crossroads. The narrower end gives a road half its width, and a marking is half as wide as this.</summary>
    public float size = .2f;

    [JsonIgnore] public Sprite? view { get; private set; }

    /// <summary>What leads from a crossroads to the next, or lies along the edge of all others.</summary>
    [JsonIgnore] public SurfaceDescription? connection { get; set; }

    /// <summary>It only ever belongs to others.</summary>
    [JsonIgnore] public abstract bool isSpecial { get; }

    [JsonIgnore] public abstract Node.NodeType type { get; }

    public Node CreateNode(Vector3 position) => new(this, position);

    /// <summary>Finds what it names.</summary>
    internal virtual async Task Load(CityBuilderConfig config)
    {
        view = ViewName == null ? null : await App.Assets.LoadAsync<Sprite>(ViewName);
        connection ??= config.Find(ConnectionName);
    }
}

/// <summary>Paving, also under all that has a texture.</summary>
public class AreaSurfaceDescription : SurfaceDescription
{
    /// <summary>How often the picture lies beside itself on one unit.</summary>
    public Vector2 scale = Vector2.One;

    public Vector2 offset;

    /// <summary>In degrees.</summary>
    public float rotate;

    public override bool isSpecial => false;

    public override Node.NodeType type => Node.NodeType.AreaNode;
}

public sealed class RoadSurfaceDescription : AreaSurfaceDescription
{
    [JsonInclude, JsonPropertyName("crossDecorator")] string? CrossDecoratorName { get; init; }

    /// <summary>Lies across a crossroads whose roads lead straight on, as a crosswalk does.</summary>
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

    /// <summary>Along its middle.</summary>
    [JsonIgnore] public RoadMarkingDescription? roadMarking { get; set; }

    /// <summary>Who rides on it.</summary>
    public MovableMoveType moveType;

    public override bool isSpecial => true;

    public override Node.NodeType type => Node.NodeType.RoadConnectionNode;

    /// <summary>One can walk along every road.</summary>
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

    /// <summary>The share of the picture that each of its sides takes.</summary>
    public float uvshift;

    public override Node.NodeType type => Node.NodeType.CurbsideNode;
}
