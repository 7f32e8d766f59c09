namespace Corvane;

/// <summary>A city building with levels.</summary>
public class CityBuildingSlotData : CitySlotData, ISheetRowsList
{
    /// <summary>Columns of the designers' sheets.</summary>
    public new enum Columns
    {
        BuildingType,
        Level,
    }

    [SheetColumn(Columns.BuildingType)]
    public CityBuildingType buildingType;

    /// <summary>Has no screen of its own.</summary>
    public bool screenless;

    /// <summary>Stands around the building while it is being built.</summary>
    public EntityWallInstanceData wall = new();

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>Has no effect: the building itself is shown.</summary>
    public AssetReferenceSprite unlockImage = new();

    /// <summary>The first entry describes level 1.</summary>
    public CityBuildingSlotLevelData[] levels = [];

    CityBuildingSlotLevelData[]? _availableLevels;

    public override Type InstanceType => typeof(CityBuildingInstanceData);

    /// <summary>The levels that players can reach, and always the first.</summary>
    /// <remarks>Worked out once, for the player who asks first.</remarks>
    public CityBuildingSlotLevelData[] availableLevels =>
        _availableLevels ??= [.. levels.TakeWhile((level, index) => index == 0 || !level.IsHidden)];

    /// <summary>Makes the city prosper.</summary>
    public bool IsInfrastructure => availableLevels is [{ prosperity: > 0 }, ..];

    /// <summary>People live in it.</summary>
    public bool IsLivingHouse => availableLevels is [{ population: > 0 }, ..];

    IEnumerable<object>? ISheetRowsList.SheetRows
    {
        get => levels;
        set => levels = (CityBuildingSlotLevelData[])value!;
    }

    string ISheetRowsList.SheetRowsIndexName => nameof(Columns.Level);
    Type ISheetRowsList.SheetRowsType => typeof(CityBuildingSlotLevelData);

    public override Requirement? GetRequirement(int level) => levels.At(level)?.GetRequirement();

    public override IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() =>
        base.GetPossibleEditorPreviews().Concat(availableLevels.Select(level => level.levelView).Where(view => !view.IsNull()));

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var level in levels)
        {
            context.AddUsage(level.reward, this, level.requiredLevel, required: false);
            context.AddUsage(level.cost, this, level.requiredLevel, required: true);
            context.AddUsage(level.finishCost, this, level.requiredLevel, required: true);
        }
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        for (int i = 0; i < levels.Length; i++)
        {
            string name = $"Уровень домика <b>{i + 1}</b>";
            if (i > 0)
                CheckOrder(levels[i - 1], levels[i], name, result);
            if (levels[i].IsHidden)
                result.Hidden(name, levels[i].requiredLevel);
            Validation.ValidateFields(levels[i], context, result, $"уровня домика <b>{i + 1}</b>");
        }
    }

    static void CheckOrder(CityBuildingSlotLevelData previous, CityBuildingSlotLevelData level, string name, Validation.Result result)
    {
        if (level.requiredLevel < previous.requiredLevel)
            result.LogError(name + " залочен на меньший уровень, чем предыдущий", Validation.Flags.Default);
        if (level.population < previous.population)
            result.LogError(name + " приносит меньше Population, чем предыдущий", Validation.Flags.Default);
        if (level.prosperity < previous.prosperity)
            result.LogError(name + " приносит меньше Prosperity, чем предыдущий", Validation.Flags.Default);
    }
}
