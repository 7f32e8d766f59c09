using System.Numerics;

namespace Corvane;

/// <summary>A slot placed in the city: where it stands, what may be built on it and what that needs.</summary>
public abstract class CitySlotInstanceData : GameItem, IHasPrerequisites<int>
{
    /// <summary>Another slot that must first reach a level.</summary>
    public class Dependence
    {
        public SceneId sceneId;
        public int level;
    }

    /// <summary>Where movers enter.</summary>
    public class Entrance
    {
        public static readonly Entrance Default = new();

        /// <summary>A bit for each <see cref="MovableMoveType"/> that may use it; all by default.</summary>
        public int moveTypeMask = -1;

        /// <summary>From the slot's position.</summary>
        public Vector3 localPosition;

        public bool Support(MovableMoveType moveType) => (moveTypeMask & (1 << ((int)moveType & 31))) != 0;
    }

    /// <summary>Negative, and different for every slot. Profiles store it: never change or reuse one.</summary>
    public SceneId sceneId;

    public Variant<CityDistrictData> district;
    public VariantVar<Vector3> position = new();

    /// <summary>Stands mirrored.</summary>
    public bool flip;

    /// <summary>Where tooltips and buttons float, from the position.</summary>
    public Vector3 uiCenterOffset;

    /// <summary>The level to which it is built when its district opens.</summary>
    public int initialLevel;

    public int requiredLevel;
    public int requiredPopulation;

    /// <summary>By the slot's level; nothing is asked past the end.</summary>
    public int[] requiredProsperity = [];

    public Variant<TaleData> requiredTale;

    /// <summary>Not shown while a slot that it waits for isn't ready.</summary>
    public bool hideIfAnyDependence;

    public Dependence[] dependence = [];
    public AssetReferenceScriptableObject areaData = new();
    public Entrance[] entrance = [];
    public Variant<CitySlotData> slotVariant;
    public AssetReferenceGameObject previewAsset = new();

    /// <summary>What may be built here, as the current player's experiments make it.</summary>
    public CitySlotData? SlotData => slotVariant.ToVariant();

    /// <summary>The class of what may be built here.</summary>
    public abstract Type SlotDataType { get; }

    /// <summary>What the player's city keeps of the slot.</summary>
    public abstract Type SlotProfileType { get; }

    public CityDistrictData? District => district.ToVariant();

    /// <summary>The district's number.</summary>
    public int DistrictId => District?.Id ?? -1;

    public virtual AssetReferenceScriptableObject PreviewAreaData => areaData;

    /// <summary>The first look that the slot could have, unless one was chosen.</summary>
    public AssetReferenceGameObject? PreviewAsset
    {
        get
        {
            if (slotVariant.IsNull)
                return null;
            if (previewAsset.IsNull() && slotVariant.item!.GetPossibleEditorPreviews().FirstOrDefault(view => !view.IsNull()) is { } first)
                previewAsset = first;
            return previewAsset.IsNull() ? null : previewAsset;
        }
        set => previewAsset = value ?? new();
    }

    /// <summary>What the player lacks to use the slot at that level.</summary>
    public virtual Requirement? GetRequirement(int level) =>
        Requirement.Level(requiredLevel, CompareType.GreaterOrEqual)
        + Requirement.Population(requiredPopulation)
        + Requirement.Prosperity(requiredProsperity.GetOrDefault(level, 0))
        + Requirement.Tale(requiredTale.ToVariant())
        + SlotData?.GetRequirement(level);

    /// <summary>After the slot was edited.</summary>
    public void UpdateCityData() => CityData.Owner?.Init();

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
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

/// <summary>A slot for one kind of thing.</summary>
/// <typeparam name="TData">What may be built here.</typeparam>
/// <typeparam name="TProfile">What the player's city keeps of it.</typeparam>
public abstract class CitySlotInstanceData<TData, TProfile> : CitySlotInstanceData where TData : CitySlotData where TProfile : PlayerCitySlot
{
    public override Type SlotDataType => typeof(TData);
    public override Type SlotProfileType => typeof(TProfile);

    /// <inheritdoc cref="CitySlotInstanceData.SlotData"/>
    public new TData? SlotData => (TData?)base.SlotData;
}
