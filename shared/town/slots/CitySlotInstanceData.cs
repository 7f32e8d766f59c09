using System.Numerics;

namespace Corvane;

/// <summary>A lot in the town: its position, what can be built on it and the requirements for that.</summary>
/// <remarks>CitySlotInstanceData.Previews.cs contains what previews of the town need.</remarks>
public abstract partial class CitySlotInstanceData : GameItem, IHasPrerequisites<int>
{
    /// <summary>Another lot, and the level that its building must reach before this lot is unlocked.</summary>
    public class Dependence
    {
        public SceneId sceneId;
        public int level;
    }

    /// <summary>A point at which people or vehicles enter the lot.</summary>
    public class Entrance
    {
        public static readonly Entrance Default = new();

        /// <summary>The kinds of movement that can use the entrance, one bit for each <see cref="MovableMoveType"/>. All by default.</summary>
        public int moveTypeMask = -1;

        /// <summary>The offset from the lot to the entrance, in world units. Its z axis is opposite to that of the lot's <c>position</c>.</summary>
        public Vector3 localPosition;

        public bool Support(MovableMoveType moveType) => (moveTypeMask & (1 << (int)moveType)) != 0;
    }

    /// <summary>The id of the lot: negative and unique. Profiles store it, so never change or reuse one.</summary>
    public SceneId sceneId;

    // The position

    public Variant<CityDistrictData> district;
    public VariantVar<Vector3> position = new();

    /// <summary>Whether the building is mirrored.</summary>
    public bool flip;

    /// <summary>The offset from the lot's position to its tooltips, in world units. The height of the building is added.</summary>
    public Vector3 uiCenterOffset;

    // The levels of the building, and what they require

    /// <summary>The level that the building gets automatically when its district is unlocked.</summary>
    public int initialLevel;

    /// <summary>The player's level that is required to build or upgrade anything on the lot.</summary>
    public int requiredLevel;

    public int requiredPopulation;

    /// <summary>The prosperity that the lot itself requires for an upgrade, indexed by the current level. Beyond the last entry, it requires none.</summary>
    public int[] requiredProsperity = [];

    public Variant<TaleData> requiredTale;

    /// <summary>Whether the lot is hidden until all lots in <see cref="dependence"/> have reached their level.</summary>
    public bool hideIfAnyDependence;

    public Dependence[] dependence = [];

    // What is on the lot

    /// <summary>The paving of the lot, which can change with the building's level and skin.</summary>
    public AssetReferenceScriptableObject areaData = new();

    public Entrance[] entrance = [];

    /// <summary>The building or decoration for this lot. Use <see cref="SlotData"/> to get the current player's variant.</summary>
    public Variant<CitySlotData> slotVariant;

    /// <summary>The model that previews of the town show. Use <see cref="PreviewAsset"/> to read it.</summary>
    public AssetReferenceGameObject previewAsset = new();

    /// <summary>The building or decoration for this lot, in the current player's variant.</summary>
    public CitySlotData? SlotData => slotVariant.ToVariant();

    /// <summary>The class of <see cref="SlotData"/>.</summary>
    public abstract Type SlotDataType { get; }

    /// <summary>The class that stores the lot's state in the player's profile.</summary>
    public abstract Type SlotProfileType { get; }

    public CityDistrictData? District => district.ToVariant();

    /// <summary>The id of the lot's district, or -1 if the lot doesn't belong to one.</summary>
    public int DistrictId => District?.Id ?? -1;

    /// <summary>Returns the unmet requirement for an upgrade from the given level, or null.</summary>
    public virtual Requirement? GetRequirement(int level) =>
        Requirement.Level(requiredLevel, CompareType.GreaterOrEqual)
        + Requirement.Population(requiredPopulation)
        + Requirement.Prosperity(requiredProsperity.GetOrDefault(level, 0))
        + Requirement.Tale(requiredTale.ToVariant())
        + SlotData?.GetRequirement(level);

    /// <summary>Updates the lookup tables of <see cref="CityData"/> after the lot's record has changed.</summary>
    public void UpdateCityData() => CityData.Owner?.Init();

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // The errors are for the game's designers, whose language is Russian.
        if (district.IsNull)
            Error("Не задан район"); // "No district"
        if (sceneId == SceneId.None)
            Error("Отсутствует sceneId"); // "No id"
        if (sceneId > SceneId.None)
            Error("Положительный sceneId"); // "Positive id": only objects on the farm have these.
        if (!context.slotSceneIds.Add(sceneId))
            Error($"Дублируется sceneId {(int)sceneId}"); // "The id … isn't unique."
        foreach (var other in dependence)
            if (CityData.Instance.GetSlot(other.sceneId) is null)
                Error("Пустая зависимость"); // "Empty dependence", because the other lot doesn't exist.

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }
}

/// <summary>A lot for one class of buildings or decorations.</summary>
/// <typeparam name="TData">The class of what can be built on the lot.</typeparam>
/// <typeparam name="TProfile">The class that stores the lot's state in the player's profile.</typeparam>
public abstract class CitySlotInstanceData<TData, TProfile> : CitySlotInstanceData where TData : CitySlotData where TProfile : PlayerCitySlot
{
    public override Type SlotDataType => typeof(TData);
    public override Type SlotProfileType => typeof(TProfile);

    /// <inheritdoc cref="CitySlotInstanceData.SlotData"/>
    public new TData? SlotData => (TData?)base.SlotData;
}
