namespace Corvane.Farm;

// Makes sprites look different depending on the state of the land. Each sprite stores where it stands, and the shader gets the state as values.
// So the meshes don't change when the player opens land.
public abstract partial class TerrainSprites
{
    /// <summary>The district of sprites that are never darkened. The shader recognises it, because it is far above the ids of all districts.</summary>
    const float UnderVignette = int.MaxValue;

    static readonly ShaderValueName
        MainTex = "_MainTex", ColorMask = "_ColorMask", ColorMaskPlace = "_ColorMaskPlace", LastDistrict = "_LastDistrict",
        ExpansionMask = "_ExpansionMask", ExpansionColoredMask = "_ExpansionColoredMask", LockedColor = "_LockedColor", VignetteColor = "_VignetteColor";

    readonly ShaderValues _materialProps = new();

    /// <summary>Finds the land on which a sprite stands. Null in scenes without a farm, such as expeditions, where all plants look the same.</summary>
    LandLookup? _land;

    /// <summary>Whether plants in locked districts of the town are darkened.</summary>
    public bool lockedCityEnabled { get; init; }

    /// <summary>Prepares <see cref="Refresh"/>, so that plants can look different on closed land. Must be called when the farm and town have loaded.</summary>
    public void OnWorldLoaded() => _land = GameScenePlayerMap.Get() == null ? null : new(lockedCityEnabled);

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

    /// <summary>Returns whether a sprite looks the same in locked districts of the town, which otherwise darken it.</summary>
    protected virtual bool IsUnderVignette(Vector2 point) => false;

    /// <summary>Returns what the shader must know about a sprite.</summary>
    /// <returns>The id of its district (-1 outside all districts), the id of its land plus 1 (0 outside all land), and 1 if it moves in the wind.</returns>
    Vector3 GetLandState(Vector2 point, bool animated)
    {
        float district = IsUnderVignette(point) ? UnderVignette : _land?.GetDistrictId(point) ?? -1;
        int land = _land?.GetExpansionId(point) ?? -1;
        return new(district, land + 1, animated ? 1 : 0);
    }

    void SetMask(ShaderValueName name, IReadOnlyList<float> mask) => _materialProps.Set(name, mask.Select(element => new Vector4(element, 0, 0, 0)).ToArray());
}
