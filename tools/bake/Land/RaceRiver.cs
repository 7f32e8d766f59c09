using Corvane.Bake.Models;
using Engine;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Builds a piece of the river in the river race, with its banks and the corks between the lanes.</summary>
/// <remarks>
/// The game places several pieces next to each other. When the first one is out of view, it is moved to the end. The middle
/// lane is at the origin. The game must draw the part <c>water</c> with its water material, and can lower the part <c>corks</c>.
/// </remarks>
static class RaceRiver
{
    public const string Name = "raceRiver";

    /// <summary>The length of a piece of the river, in diagonals of its grass squares, and the number of corks in each row.</summary>
    /// <remarks>The squares are rotated by 45 degrees. A whole number of diagonals lets their pattern continue in the next piece.</remarks>
    const int Diagonals = 5, Corks = 12;

    /// <summary>The distances from the middle lane to the shores, the outer edges of the banks and the two rows of corks, in cells.</summary>
    /// <remarks>Positive values are towards the viewer. The shores and banks are at the same distance on both sides.</remarks>
    const float Shore = 6.7f, Bank = 13, FarCorks = -1.81f, NearCorks = 2.62f;

    const float Sand = .9f, SandHeight = .012f, WaterHeight = .028f, Foam = .8f;

    static readonly float Half = Diagonals * MathF.Sqrt(2) / 2;

    public static ModelData Build()
    {
        var kit = new Kit(Name);
        using (kit.At(0, 0, 0, scale: ModelBaker.UnitsPerCell))
        {
            AddMeadow(kit);
            foreach (int side in Solids.Sides)
                kit.Flat([new(-Half, side * Shore), new(Half, side * Shore), new(Half, side * (Shore + Sand)), new(-Half, side * (Shore + Sand))],
                    SandHeight, 0xF0DAA2);
        }
        return new([
            new(Name, -1, default, null, null),
            new("banks", 0, default, Mesh(kit), null),
            new("corks", 0, default, Mesh(CreateCorks()), null),
            new("water", 0, default, Water(), null)
        ], []);
    }

    static Kit CreateCorks()
    {
        var kit = new Kit(Name);
        foreach (float row in (float[])[FarCorks, NearCorks])
            for (int i = 0; i < Corks; i++)
                using (kit.At(((i + .5f) / Corks * 2 - 1) * Half * ModelBaker.UnitsPerCell, 0, row * ModelBaker.UnitsPerCell, scale: 1.2f))
                    kit.LaneFloat(i % 4 == 0 ? Palette.Red : Palette.White);
        return kit;
    }

    static MeshData? Mesh(Kit kit) => ModelBaker.Split(kit.Soup, kit.Parts)[0];

    static void AddMeadow(Kit kit)
    {
        const int reach = 16;
        Vector2[] piece = [new(-Half, -Bank), new(Half, -Bank), new(Half, Bank), new(-Half, Bank)];
        for (int i = -reach; i < reach; i++)
            for (int j = -reach; j < reach; j++)
            {
                Vector2[] square = [Corner(i, j), Corner(i + 1, j), Corner(i + 1, j + 1), Corner(i, j + 1)];
                if (square.All(corner => MathF.Abs(corner.Y) < Shore))
                    continue;
                var seen = Outlines.Clip(square, piece);
                if (seen.Length > 2)
                    kit.Flat(seen, 0, (i + j & 1) == 0 ? 0x84B657 : 0x7CAE50);
            }
    }

    static Vector2 Corner(int x, int y) => new Vector2(x - y, x + y) / MathF.Sqrt(2);

    /// <summary>Creates the water. Its texture coordinates contain the distance to the shore, so that the game can draw foam there.</summary>
    static MeshData Water()
    {
        (float Row, float Distance)[] rows = [(Shore, 0), (Shore - Foam, Foam), (Foam - Shore, Foam), (-Shore, 0)];
        Vector3[] positions = [.. rows.SelectMany(row => new Vector3[] { new(-Half, WaterHeight, row.Row), new(Half, WaterHeight, row.Row) })];
        int[] triangles = [.. Enumerable.Range(0, rows.Length - 1).SelectMany(row => ((int[])[0, 1, 3, 0, 3, 2]).Select(corner => row * 2 + corner))];
        return new(positions, [.. positions.Select(_ => Vector3.UnitY)], [.. positions.Select(_ => Color.Hex(0x4FC0DD))], triangles)
        {
            UV = [.. rows.SelectMany(row => new Vector2[] { new(row.Distance, 0), new(row.Distance, 0) })]
        };
    }
}
