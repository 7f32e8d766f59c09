using System.Numerics;

namespace Corvane;

/// <summary>A lot in the town: its position, what can be built on it and the requirements for that.</summary>
public abstract class CitySlotInstanceData : GameItem, IHasPrerequisites<int>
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

    public Variant<CityDistrictData> district;
    public VariantVar<Vector3> position = new();

    /// <summary>Whether the building is mirrored.</summary>
    public bool flip;

    /// <summary>The offset from the lot's position to its tooltips, in world units. The height of the building is added.</summary>
    public Vector3 uiCenterOffset;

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

    /// <summary>The paving of the lot, which can change with the building's level and skin.</summary>
    public AssetReferenceScriptableObject areaData = new();

    public Entrance[] entrance = [];

    /// <summary>The building or decoration for this lot. Use <see cref="SlotData"/> to get the current player's variant.</summary>
    public Variant<CitySlotData> slotVariant;

    /// <summary>The model that previews of the town show, or empty if none was chosen yet. <see cref="PreviewAsset"/> then chooses one.</summary>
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

    /// <summary>The paving that previews of the town show on this lot.</summary>
    public virtual AssetReferenceScriptableObject PreviewAreaData => areaData;

    /// <summary>The model that previews of the town show on this lot. By default the model of the empty lot or, if there is none, of the building.</summary>
    public AssetReferenceGameObject? PreviewAsset
    {
        get
        {
            if (slotVariant.item is not { } building)
                return null;
            if (previewAsset.IsNull() && building.GetPossibleEditorPreviews().FirstOrDefault(view => !view.IsNull()) is { } first)
                previewAsset = first;
            return previewAsset.IsNull() ? null : previewAsset;
        }
        set => previewAsset = value ?? new();
    }

    /// <summary>Returns the model that previews of the town show for a part of the building with its own skins. Empty if there is no such part.</summary>
    public AssetReferenceGameObject GetPartPreview(int skinGroup) => SlotData?.skinGroups.At(skinGroup)?.GetEditorPreview(0) ?? new();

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
        // For the game's designers, in their language: no district, no id, a positive id, a duplicate id, and a dependence on a lot that doesn't exist.
        if (district.IsNull)
            Error("Не задан район");
        if (sceneId == SceneId.None)
            Error("Отсутствует sceneId");
        if (sceneId > SceneId.None)
            Error("Положительный sceneId");
        if (!context.slotSceneIds.Add(sceneId))
            Error($"Дублируется sceneId {(int)sceneId}");
        foreach (var other in dependence)
            if (CityData.Instance.GetSlot(other.sceneId) is null)
                Error("Пустая зависимость");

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
