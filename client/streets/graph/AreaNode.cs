using System.Text.Json.Serialization;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Something with a surface of its own: a paved area, or a part of the road graph.</summary>
public class AreaNode : IArea
{
    [JsonInclude, JsonPropertyName("surf")] string? SurfaceName { get; init; }

    public Node.NodeFlags flags;

    /// <summary>What it is made of. It decides its kind, its size and its look, and what leads away from it.</summary>
    [JsonIgnore] public SurfaceDescription? surf { get => field ??= CityBuilderConfig.instance!.Find(SurfaceName); set; }

    /// <summary>The outline of an area, in triples of a corner and the tangent points before and after it. A road has the tangents of its two ends here.</summary>
    public Vector3[] points = [];

    [JsonIgnore] public CityPolygon? Polygon { get; private protected set; }

    [JsonIgnore] public Node.NodeType type => surf?.type ?? Node.NodeType.AreaNode;

    /// <summary>Half the width of its road.</summary>
    [JsonIgnore] public float size => surf?.size ?? 0;

    /// <summary>Any of them.</summary>
    public bool HasFlag(Node.NodeFlags flag) => (flags & flag) != 0;

    /// <summary>None when it is made of something else.</summary>
    public T? Desc<T>() where T : SurfaceDescription => surf as T;

    public virtual AreaNode Copy() => new() { surf = surf, flags = flags, points = [.. points] };

    public void SetPoints(Vector3[] points) => this.points = points;

    public virtual void SetDirty() => Polygon?.Dirty = true;

    /// <summary>A new one at each call; who asks for it has to free it.</summary>
    public virtual CityPolygon? GetPolygon() => new AreaCityPolygon(this);
}
