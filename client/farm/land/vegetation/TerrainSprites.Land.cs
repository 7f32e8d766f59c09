namespace Corvane.Farm;

// Tells the shader the state of the land, for example on which land it must darken the sprites. Each sprite stores only on which land it stands, so the
// meshes don't change when the player opens land.
public abstract partial class TerrainSprites
{
    static readonly ShaderValueName
        ColorMask = "_ColorMask", ColorMaskPlace = "_ColorMaskPlace", LastDistrict = "_LastDistrict",
        ExpansionMask = "_ExpansionMask", ExpansionColoredMask = "_ExpansionColoredMask";

    /// <summary>Tints the plants depending on their positions.</summary>
    /// <param name="texture">The colours, or null to leave the plants unchanged.</param>
    /// <param name="area">The area that the texture covers, in world units along x and z.</param>
    public void SetColorMask(Texture? texture, RectF area = default)
    {
        _materialProps.Set(ColorMask, texture);
        _materialProps.Set(ColorMaskPlace, texture == null ? default : new Vector4(area.Min, area.Width, area.Height));
    }

    /// <summary>Sets the last unlocked district of the town. Plants in later districts are darkened.</summary>
    public void SetLastDistrict(int district) => _materialProps.Set(LastDistrict, district);

    /// <summary>Hides tall plants (those that move in the wind) on land that is open or being cleared. <see cref="ExpansionMasks"/> creates the mask.</summary>
    public void SetExpansionMask(IReadOnlyList<float> mask) => SetMask(ExpansionMask, mask);

    /// <summary>Sets on which land the plants are darkened. <see cref="ExpansionMasks"/> creates the mask.</summary>
    public void SetExpansionColoredMask(IReadOnlyList<float> mask) => SetMask(ExpansionColoredMask, mask);

    /// <summary>Hides the plants in cells that entities cover.</summary>
    /// <inheritdoc cref="TerrainWorldComponent.SetCover"/>
    public void SetCover(Texture cover, RectF area)
    {
        _materialProps.Set(VegetationShaders.Cover, cover);
        _materialProps.Set(VegetationShaders.CoverPlace, new Vector4(area.Min, area.Width, area.Height));
    }

    void SetMask(ShaderValueName name, IReadOnlyList<float> mask) => _materialProps.Set(name, mask.Select(element => new Vector4(element, 0, 0, 0)).ToArray());
}
