namespace Corvane.Bake.Models;

/// <summary>Calculates the colours of the samples in one pixel. Samples that show almost the same share their light, which needs many rays.</summary>
sealed class SharedLight(PictureSurface surface, PictureLight light)
{
    readonly List<Sample> _known = [];

    /// <summary>A sample whose lit colour was calculated.</summary>
    readonly record struct Sample(int Triangle, Vector3 Color, Vector3 Normal, Vector3 Lit);

    /// <summary>Returns the lit colour of a triangle at a point, or that of an earlier sample that is close enough.</summary>
    public Vector3 GetColor(int triangle, Vector3 at)
    {
        foreach (var known in _known)
            if (known.Triangle == triangle)
                return known.Lit;
        var (color, normal) = surface.At(triangle, at);
        foreach (var known in _known)
            if (known.Color == color && Vector3.Dot(known.Normal, normal) >= .99f)
                return known.Lit;
        var lit = light.Shine(color, normal, at);
        _known.Add(new(triangle, color, normal, lit));
        return lit;
    }
}
