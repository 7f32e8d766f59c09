using Corvane.World;

namespace Corvane.Town;

// The border of the district. Where it is also the border of another locked district, only one of the two draws it.
public sealed partial class CityDistrictArea
{
    /// <summary>Half the width of the border's mesh, in world units. It leaves space for the flags that hang from the rope.</summary>
    internal const float BORDER_SIZE = .25f;

    /// <summary>How far the border is below the district's cover, in world units. The border stays above grass and sand, but below water and streets.</summary>
    const float BorderDepth = .045f;

    readonly MeshRenderer _borderRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer, SortingOrder = 1 };
    Mesh? _border;

    /// <summary>Returns the areas of all districts, in their order. An area is a child of its district, and all districts have the same parent.</summary>
    CityDistrictArea[] GetAreas() => Object.Parent?.Parent?.AllBelow<CityDistrictArea>(inactive: true).ToArray() ?? [this];

    /// <summary>Draws the borders of all districts. Necessary if a change decides anew which district draws a common border.</summary>
    void UpdateAllBorders()
    {
        foreach (var area in GetAreas())
            area.UpdateBorder();
    }

    /// <summary>Draws the border, without the parts that another area draws.</summary>
    void UpdateBorder()
    {
        var others = GetAreasWithPriority();
        var builder = new MeshBuilder();
        foreach (var curve in MeshBuilder.GetCurves(_points, (start, end) => !IsDrawnBy(others, start, end), isLoop: true))
        {
            if (curve == null)
                continue;
            builder.StartPair();
            foreach (var (right, left, offset) in curve.Stripe(STEP, 0, 1, BORDER_SIZE))
                builder.AddPair(right, left, Vector3.UnitY, new(offset, 0, 0, 0), new(offset, 1, 0, 0), Color.White);
        }
        bool isEmpty = builder.VertexCount == 0;
        if (!isEmpty)
            builder.FillMesh(ref _border);
        _borderRenderer.Mesh = isEmpty ? null : _border;
    }

    /// <summary>Returns the areas that draw their common border with this one.</summary>
    /// <remarks>The next district to unlock draws its whole border, because only it has flags. Otherwise, the one that stays locked for longer does.</remarks>
    CityDistrictArea[] GetAreasWithPriority()
    {
        if (IsNext)
            return [];
        var areas = GetAreas();
        int own = Array.IndexOf(areas, this);
        return [.. areas.Where((area, i) => i > own || area.IsNext)];
    }

    /// <summary>Returns whether other areas draw the border between two corners of this one, because both are also their corners.</summary>
    /// <remarks>If the corners belong to two areas, each of these draws its part. Neighbouring outlines must have exactly the same corners.</remarks>
    static bool IsDrawnBy(CityDistrictArea[] areas, Vector3 start, Vector3 end) =>
        Array.Exists(areas, area => area._points.Contains(start)) && Array.Exists(areas, area => area._points.Contains(end));
}
