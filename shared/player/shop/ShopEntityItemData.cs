using Corvane.Modules;

namespace Corvane;

/// <summary>An offer in the shop for an object that the player places on the farm, such as a field.</summary>
/// <remarks>
/// Players can buy several copies of most objects. Each copy has its own price, and requires a player level and a population of the town. How many copies the
/// player can own at present is in ShopEntityItemData.CurrentLimit.cs.
/// </remarks>
public partial class ShopEntityItemData : ShopItemData, IShopEntityItem
{
    /// <summary>The index with which records return the data of the copy that the player would buy next.</summary>
    const int NextCopy = -1;

    /// <summary>The object for sale. Experiments can replace it, so use <see cref="EntityData"/> instead.</summary>
    public Variant<PlayerEntityData> entityDataVariant;

    /// <inheritdoc cref="IShopEntityItem.HasSpawnAllAvailable"/>
    public bool spawnAllAvailable;

    /// <inheritdoc cref="IShopEntityItem.Scale"/>
    public float scale = 1;

    /// <summary>The cached <see cref="Limit"/>, or -1 if it isn't calculated yet.</summary>
    /// <remarks>Two threads use the field, so it can't be an <c>int?</c>, whose writes aren't atomic.</remarks>
    int _cachedLimit = -1;

    /// <summary>The object that the player can buy. Null only if the game data names none.</summary>
    public virtual PlayerEntityData? EntityData => entityDataVariant.ToVariant();
    public virtual bool HasSpawnAllAvailable => spawnAllAvailable;
    public virtual bool UseCustomEntityPanel => false;
    public virtual float Scale => scale;

    /// <summary>How many copies of the object are on the farm. Copies in the inventory don't count.</summary>
    public override int Current => PlayerMap.InstanceReadonly.objects.CountOf(entityDataVariant.itemId);

    /// <summary>How many copies of the object a player can own at the highest level, or <see cref="int.MaxValue"/> for any number.</summary>
    /// <remarks>Calculated once for all players, so experiments must not change the number of copies.</remarks>
    public override int Limit => _cachedLimit >= 0 ? _cachedLimit : _cachedLimit = FindLimit();

    /// <summary>The price of the next copy of the object.</summary>
    public override IEnumerable<ItemStack> Cost => GetCopy(NextCopy).shopCost;

    /// <summary>Whether no player can buy the object, because even its first copy requires a level above the highest one.</summary>
    public override bool IsHidden => GetCopy(0).IsHidden;

    /// <summary>Returns the unmet requirements for the next copy, such as a player level, or null if all are met. The price isn't one of them.</summary>
    public override Requirement? GetRequirement() => base.GetRequirement() + EntityData?.GetRequirement(NextCopy);

    public override float GetSize() => GetCardWidth(EntityData!);

    /// <summary>Returns a width that suits an object's card. The shop's screen doesn't use it: its cards are equally wide.</summary>
    public static float GetCardWidth(PlayerEntityData entity)
    {
        const float Narrowest = 320, Widest = 400, WidthPerCell = 60;
        float cells = Math.Max(entity.sizeX, entity.sizeY);
        return Math.Clamp(Narrowest + (cells - 1) * WidthPerCell, Narrowest, Widest);
    }

    int FindLimit() => EntityData is BuildingData { isUnlimited: false } building
        ? building.perInstanceData.TakeWhile(copy => !copy.IsHidden).Count()
        : int.MaxValue;

    /// <summary>Returns the price and requirements of a copy. Its index is 0 for the player's first copy, or <see cref="NextCopy"/>.</summary>
    EntityPerInstanceData GetCopy(int index) => EntityData!.GetPerInstanceData(index);
}
