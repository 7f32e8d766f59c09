using Corvane.Bake.Models;

namespace Corvane.Bake.Land;

/// <summary>Chooses the colours of an expedition's ground. All points are positions on the map, in squares.</summary>
sealed class GroundPaints(ExpeditionMap map)
{
    /// <summary>The seeds for <see cref="Spots"/>. Each selects another pattern.</summary>
    const int PathSeed = 21, GrassSeed = 23, CliffSeed = 24;

    /// <summary>Returns the colour of grass. Every second square is slightly lighter, so that players can count squares.</summary>
    public Paint GetGrass(Vector2 at, bool isLight)
    {
        Paint light = 0x86B858, dark = 0x7DAF51, spots = 0x9CC25C;
        return (isLight ? light : dark).Mix(spots, .45f * Spots.At(at, 6, GrassSeed)) * GetLight(at);
    }

    /// <summary>Returns the colour of the dark turf around paths and shores.</summary>
    public Paint GetTurf(Vector2 at) => (Paint)0x6C9C45 * GetLight(at);

    public Paint GetPath(Vector2 at)
    {
        Paint earth = 0xE0CA98, spots = 0xCFB684;
        return earth.Mix(spots, .7f * Spots.At(at, 1.6f, PathSeed)) * GetLight(at);
    }

    /// <summary>Returns the colour of sand. It is darker near the water, where it is wet.</summary>
    public Paint GetSand(Vector2 at)
    {
        Paint dry = 0xF2DEA8, wet = 0xDDC48C;
        return dry.Mix(wet, Math.Clamp(1 + map.Water[at] * 4, 0, 1)) * GetLight(at);
    }

    /// <summary>Returns the colour of the grass on cliffs. It is darker on both sides of the upper step's edge.</summary>
    public Paint GetCliffTop(Vector2 at)
    {
        Paint grass = 0x83B154, spots = 0x9FC65E;
        float nearEdge = Math.Clamp(1 - MathF.Abs(map.Peak[at]) * 1.8f, 0, 1);
        return grass.Mix(spots, Spots.At(at, 2, CliffSeed)) * (1 - .12f * nearEdge);
    }

    /// <summary>Returns the brightness of the ground. It is lower under trees and at the foot of cliffs.</summary>
    float GetLight(Vector2 at)
    {
        float belowTrees = Math.Clamp(1.2f + map.Wood[at] * 1.2f, 0, 1), belowCliff = Math.Clamp(1 + map.Rock[at] * 1.6f, 0, 1);
        return 1 - .16f * belowTrees - .12f * belowCliff;
    }
}
