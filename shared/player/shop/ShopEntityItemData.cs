using Corvane.Modules;

namespace Corvane;

/// <summary>An offer in the shop for an object that the player places on the farm.</summary>
public class ShopEntityItemData : ShopItemData, IShopEntityItem
{
    /// <summary>The index with which records return the data of the copy that the player would buy next.</summary>
    const int NextCopy = -1;

    public Variant<PlayerEntityData> entityDataVariant;

    /// <inheritdoc cref="IShopEntityItem.HasSpawnAllAvailable"/>
    public bool spawnAllAvailable;

    /// <inheritdoc cref="IShopEntityItem.Scale"/>
    public float scale = 1;

    /// <summary>The cached <see cref="Limit"/>, or 0 if it isn't calculated yet.</summary>
    /// <remarks>Two threads use the field, so it can't be an <c>int?</c>, whose writes aren't atomic.</remarks>
    int _limit;

    public virtual PlayerEntityData? EntityData => entityDataVariant.ToVariant();
    public virtual bool HasSpawnAllAvailable => spawnAllAvailable;
    public virtual bool UseCustomEntityPanel => false;
    public virtual float Scale => scale;

    /// <summary>How many copies of the object are on the farm. Copies in the inventory don't count.</summary>
    public override int Current => PlayerMap.InstanceReadonly.objects.CountOf(entityDataVariant.itemId);

    /// <summary>How many copies of the object a player can own at the highest level.</summary>
    /// <remarks>
    /// Calculated once, with the experiments of the first player who needs it. Other players get the same value. On a player's device, there are no
    /// others.
    /// </remarks>
    public override int Limit => _limit > 0 ? _limit : _limit = FindLimit();

    /// <summary>The price of the next copy of the object.</summary>
    public override IEnumerable<ItemStack> Cost => EntityData!.GetPerInstanceData(NextCopy).shopCost;

    /// <summary>Whether no player can buy the object. This is so if even its first copy is hidden.</summary>
    public override bool IsHidden => EntityData!.GetPerInstanceData(0).IsHidden;

    /// <summary>How many copies of the object the player can own at the current level. For objects without a limit, the number on the farm.</summary>
    /// <remarks>
    /// The town's population limits the number, too. If it is too low even for the next copy, the result is the limit at the population that
    /// this copy requires.
    /// </remarks>
    public override int CurrentLimit
    {
        get
        {
            int limit = Limit;
            int copies = Current;
            if (limit == int.MaxValue)
                return copies;

            // Further copies count as long as they don't require more people than the copy before them.
            int allowedPopulation = int.MaxValue;
            while (copies < limit && FindMissingPopulation(copies) is { } missing && missing <= allowedPopulation)
            {
                allowedPopulation = missing;
                copies++;
            }
            return copies;
        }
    }

    public override Requirement? GetRequirement() => base.GetRequirement() + EntityData?.GetRequirement(NextCopy);

    /// <summary>Returns the width of the offer's card in the shop. Large objects have wider cards.</summary>
    public override float GetSize()
    {
        const float Narrowest = 320;
        const float Widest = 400;
        float cells = Math.Max(EntityData!.sizeX, EntityData.sizeY);
        return Math.Clamp(cells * 60 + 260, Narrowest, Widest);
    }

    /// <summary>Returns the population that a copy requires, or 0 if the town has it. Null if the player's level is too low for the copy.</summary>
    /// <param name="copy">The index of the copy.</param>
    int? FindMissingPopulation(int copy)
    {
        var missing = EntityData!.GetPerInstanceData(copy).GetRequirement();
        if (missing?.GetRequirementByType(Requirement.Type.Level) is not null)
            return null;
        // Copies only require a level and a population, so what is missing now is the population.
        return missing?.value ?? 0;
    }

    int FindLimit()
    {
        if (EntityData is not BuildingData { isUnlimited: false } building)
            return int.MaxValue;
        int hidden = Array.FindIndex(building.perInstanceData, instance => instance.IsHidden);
        return hidden < 0 ? building.perInstanceData.Length : hidden;
    }
}
