using System.Text.Json.Serialization;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A part of the ground with a surface: a paved area, or a node of the road graph.</summary>
public class AreaNode : IArea
{
    /// <summary>The alias of the surface in the content file. Setting <see cref="surf"/> doesn't change it, because the game never saves nodes.</summary>
    [JsonInclude, JsonPropertyName("surf")] string? SurfaceName { get; init; }

    public Node.NodeFlags flags;

    /// <summary>The surface, which determines the type and the size of the node. If none has been set, it is the one from the content file.</summary>
    [JsonIgnore] public SurfaceDescription? surf { get => field ??= CityBuilderConfig.instance!.Find<SurfaceDescription>(SurfaceName); set; }

    /// <summary>The points that determine the shape of an area or a road.</summary>
    /// <remarks>An area has three points for each corner: the corner itself between two control points. A road has the tangents at its two ends.</remarks>
    public Vector3[] points = [];

    /// <summary>The polygon that draws the node. Always null for areas that aren't a <see cref="Node"/>.</summary>
    [JsonIgnore] public CityPolygon? Polygon { get; private protected set; }

    [JsonIgnore] public Node.NodeType type => surf?.type ?? Node.NodeType.AreaNode;

    /// <summary>The radius of a crossroads, in world units.</summary>
    [JsonIgnore] public float size => surf?.size ?? 0;

    /// <summary>Returns whether at least one of these flags is set.</summary>
    public bool HasFlag(Node.NodeFlags flag) => (flags & flag) != 0;

    /// <summary>Returns the surface, or null if it isn't of this type.</summary>
    public T? Desc<T>() where T : SurfaceDescription => surf as T;

    public virtual AreaNode Copy() => new() { surf = surf, flags = flags, points = [.. points] };

    public void SetPoints(Vector3[] points) => this.points = points;

    /// <summary>Makes the next rebuild of the streets draw the node again. Does nothing without a <see cref="Polygon"/>.</summary>
    public virtual void SetDirty() => Polygon?.Dirty = true;

    /// <summary>Creates the polygon that draws the area. The caller must destroy it, except for a <see cref="Node"/>, which keeps its polygon.</summary>
    public virtual CityPolygon? GetPolygon() => new AreaCityPolygon(this);
}
