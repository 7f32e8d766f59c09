using Corvane.Modules;

namespace Corvane;

/// <summary>A farm building. Players can own several copies, each with its own price and requirements.</summary>
public class BuildingData : PlayerEntityData, ISheetRowsList
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        Instance,
    }

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>Whether players can buy any number of copies.</summary>
    public bool isUnlimited;

    /// <summary>The price and requirements of each copy, starting with the first.</summary>
    public EntityPerInstanceData[] perInstanceData = [];

    /// <summary>The cached level, or 0 if not calculated yet. Two threads use the field, so it can't be an <c>int?</c>, whose writes aren't atomic.</summary>
    int _level;

    public override Type objectType => typeof(PlayerBuilding);

    /// <summary>The highest priority: buildings are validated before all other records.</summary>
    public override int ValidationPriority => int.MaxValue;

    /// <summary>The number of copies that the player owns, on the farm and in the inventory.</summary>
    public int InstanceCount => PlayerMap.InstanceReadonly.objects.CountOf(itemId) + Inventory.InstanceReadonly.items[itemId];

    /// <summary>The lowest player level at which players can use the building. For production buildings, the lowest level of a recipe.</summary>
    /// <remarks>Calculated once, with the experiments of the first player who needs it. Other players get the same value.</remarks>
    public int Level => _level > 0 ? _level : _level = GetLevel();

    IEnumerable<object>? ISheetRowsList.SheetRows
    {
        get => perInstanceData;
        set => perInstanceData = (EntityPerInstanceData[])value!;
    }

    string ISheetRowsList.SheetRowsIndexName => nameof(Columns.Instance);
    Type ISheetRowsList.SheetRowsType => typeof(EntityPerInstanceData);

    /// <summary>Returns the price and requirements of one of the player's copies of the building. Copies beyond the list's end use the last entry.</summary>
    public override EntityPerInstanceData GetPerInstanceData(int index)
    {
        if (perInstanceData.Length == 0)
            return EntityPerInstanceData.Empty;
        if (index == -1)
            index = InstanceCount;
        return perInstanceData[Math.Min(index, perInstanceData.Length - 1)];
    }

    protected virtual int GetLevel() => LowestInstanceLevel();

    protected int LowestInstanceLevel() => perInstanceData.Length == 0 ? 0 : perInstanceData.Min(instance => instance.requiredLevel);

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var instance in perInstanceData)
        {
            context.AddUsage(instance.finishBuildingReward, this, instance.requiredLevel, required: false);
            context.AddUsage(instance.shopCost, this, instance.requiredLevel, required: true);
        }
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (perInstanceData.Length == 0 && this is not ManufactureData)
            result.LogError("Нельзя построить ни одного домика", Validation.Flags.Default);

        for (int i = 0; i < perInstanceData.Length; i++)
        {
            var instance = perInstanceData[i];
            string name = $"Домик номер <b>{i + 1}</b>";
            if (i > 0 && instance.requiredLevel < perInstanceData[i - 1].requiredLevel)
                result.LogError(name + " залочен на меньший уровень, чем предыдущий", Validation.Flags.Default);
            if (instance.IsHidden)
                result.Hidden(name, instance.requiredLevel);
        }
    }
}
