using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>Builds people for large pictures. They are much more detailed than those in the town, and can't move.</summary>
static class FigureBaker
{
    /// <summary>The direction from a person to the viewer of the picture.</summary>
    public static readonly Vector3 Viewer = new(.2f, .1f, 1);

    public static ModelData Bake(string name, bool isPortrait = false)
    {
        var kit = Build(name, isPortrait);
        return new([new(kit.Parts[0].Name, -1, default, ModelBaker.Split(SoftShade.Bake(kit.Soup, .42f, 1, 0, Viewer), kit.Parts)[0], null)], []);
    }

    /// <summary>Returns a cache key that changes if the person looks different in any way. It needs only the triangles, not a rendered picture.</summary>
    public static string Shape(string name, bool isPortrait = false)
    {
        var soup = Build(name, isPortrait).Soup;
        static string Hash<T>(List<T> values) where T : struct =>
            Convert.ToHexString(SHA256.HashData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values))));
        return $"{Hash(soup.Positions)} {Hash(soup.Paints)}";
    }

    static Kit Build(string name, bool isPortrait)
    {
        var kit = new Kit(name) { IsClose = true };
        if (isPortrait)
            Cast.Bust(kit, name);
        else
            Cast.Figure(kit, name);
        return kit;
    }
}
