using Corvane.Modules;

namespace Corvane;

/// <summary>A farm building. The player may own several copies, each with a price and needs of its own.</summary>
public class BuildingData : PlayerEntityData, ISheetRowsList
{
    /// <summary>Columns of the designers' sheets.</summary>
    public new enum Columns
    {
        Instance,
    }

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>The shop sells any number of it.</summary>
    public bool isUnlimited;

    /// <summary>The first copy, the second, and so on.</summary>
    public EntityPerInstanceData[] perInstanceData = [];

    /// <summary>0 while nobody has asked. Client and server are two threads, which an <c>int?</c> could show half written.</summary>
    int _level;

    public override Type objectType => typeof(PlayerBuilding);

    /// <summary>Checked first, so that others can ask which recipes are in use.</summary>
    public override int ValidationPriority => int.MaxValue;

    /// <summary>Copies that the player has, on the farm or in store.</summary>
    public int InstanceCount => PlayerMap.InstanceReadonly.objects.CountOf(itemId) + Inventory.InstanceReadonly.items[itemId];

    /// <summary>The player level from which there is anything to get of it.</summary>
    /// <remarks>Worked out once, for the player who asks first; experiments on levels don't reach the others.</remarks>
    public int Level => _level > 0 ? _level : _level = GetLevel();

    IEnumerable<object>? ISheetRowsList.SheetRows
    {
        get => perInstanceData;
        set => perInstanceData = (EntityPerInstanceData[])value!;
    }

    string ISheetRowsList.SheetRowsIndexName => nameof(Columns.Instance);
    Type ISheetRowsList.SheetRowsType => typeof(EntityPerInstanceData);

    /// <summary>Copies past the end are like the last one.</summary>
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
