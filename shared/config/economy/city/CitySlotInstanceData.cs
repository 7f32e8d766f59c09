using System.Numerics;

namespace Corvane;

/// <summary>A slot placed in the city: where it stands, what may be built on it and what that needs.</summary>
public abstract class CitySlotInstanceData : GameItem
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

    public CityDistrictData? District => district.ToVariant();
}
