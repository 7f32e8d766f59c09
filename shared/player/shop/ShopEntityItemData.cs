using Corvane.Modules;

namespace Corvane;

/// <summary>Sells something for the farm.</summary>
public class ShopEntityItemData : ShopItemData, IShopEntityItem
{
    public Variant<PlayerEntityData> entityDataVariant;

    /// <inheritdoc cref="IShopEntityItem.HasSpawnAllAvailable"/>
    public bool spawnAllAvailable;

    /// <inheritdoc cref="IShopEntityItem.Scale"/>
    public float scale = 1;

    /// <summary>0 while nobody has asked. Client and server are two threads, which an <c>int?</c> could show half written.</summary>
    int _limit;

    public virtual PlayerEntityData? EntityData => entityDataVariant.ToVariant();
    public virtual bool HasSpawnAllAvailable => spawnAllAvailable;
    public virtual bool UseCustomEntityPanel => false;
    public virtual float Scale => scale;

    /// <summary>On the farm; copies in store don't count.</summary>
    public override int Current => PlayerMap.InstanceReadonly.objects.CountOf(entityDataVariant.itemId);

    /// <summary>As many copies as players can reach.</summary>
    /// <remarks>Worked out once, for the player who asks first.</remarks>
    public override int Limit => _limit > 0 ? _limit : _limit = FindLimit();

    /// <summary>The price of the next copy.</summary>
    public override IEnumerable<ItemStack> Cost => EntityData!.GetPerInstanceData(-1).shopCost;

    public override bool IsHidden => EntityData!.GetPerInstanceData(0).IsHidden;

    /// <summary>
    /// The copies that the player is ready for. While the city only lacks people for the next one, the shop already
    /// counts it, and those behind it that need no more.
    /// </summary>
    public override int CurrentLimit
    {
        get
        {
            int count = Current, limit = Limit;
            if (limit == int.MaxValue)
                return count;

            int population = int.MaxValue;
            for (; count < limit; count++)
            {
                var missing = EntityData!.GetPerInstanceData(count).GetRequirement();
                if (missing?.GetRequirementByType(Requirement.Type.Level))
                    break;
                int needed = missing?.value ?? 0;
                if (missing && needed > population)
                    break;
                population = needed;
            }
            return count;
        }
    }

    public override Requirement? GetRequirement() => base.GetRequirement() + EntityData?.GetRequirement(-1);

    public override float GetSize() => Math.Clamp(Math.Max(EntityData!.sizeX, EntityData.sizeY) * 60 + 260, 320, 400);

    int FindLimit()
    {
        if (EntityData is not BuildingData { isUnlimited: false } building)
            return int.MaxValue;
        int hidden = Array.FindIndex(building.perInstanceData, instance => instance.IsHidden);
        return hidden < 0 ? building.perInstanceData.Length : hidden;
    }
}
