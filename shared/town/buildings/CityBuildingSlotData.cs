namespace Corvane;

/// <summary>A kind of building in the town, such as the market or a house, with the price and the benefits of each level.</summary>
/// <remarks>Players upgrade their building level by level. <see cref="PlayerCitySlotBuilding"/> contains the level that a player has reached.</remarks>
public class CityBuildingSlotData : CitySlotData, ISheetRowsList
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        BuildingType,
        Level,
    }

    [SheetColumn(Columns.BuildingType)]
    public CityBuildingType buildingType;

    /// <summary>Whether the building has no screen of its own. Ignored for types with a special function, such as the market.</summary>
    public bool screenless;

    /// <summary>The wall around the building while it is under construction.</summary>
    public EntityWallInstanceData wall = new();

    /// <summary>What the <see cref="unlockCharacter"/> says about the building.</summary>
    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>Not used, but a part of the configuration's format. When the building is unlocked, the screen shows the building itself.</summary>
    public AssetReferenceSprite unlockImage = new();

    /// <summary>The settings of each level. The first entry is level 1, so the current level is the index of the next one.</summary>
    /// <remarks>Players can only reach the <see cref="availableLevels"/>.</remarks>
    public CityBuildingSlotLevelData[] levels = [];

    CityBuildingSlotLevelData[]? _availableLevels;

    public override Type InstanceType => typeof(CityBuildingInstanceData);

    /// <summary>The levels that players can reach: those before the first one that requires more than the highest player level, and always level 1.</summary>
    /// <remarks>Calculated only once for all players, so experiments must not change the highest player level.</remarks>
    public CityBuildingSlotLevelData[] availableLevels =>
        _availableLevels ??= [.. levels.TakeWhile((level, index) => index == 0 || !level.IsHidden)];

    // Level 1 is enough to tell what a building gives, because higher levels only give more of it.

    /// <summary>Whether the building increases the town's prosperity.</summary>
    public bool IsInfrastructure => availableLevels is [{ prosperity: > 0 }, ..];

    /// <summary>Whether the building increases the town's population. Also true for the farmhouse, whose <see cref="buildingType"/> isn't a house.</summary>
    public bool IsLivingHouse => availableLevels is [{ population: > 0 }, ..];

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

    /// <inheritdoc/>
    /// <remarks>The errors are for the game's designers, whose language is Russian.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        for (int i = 0; i < levels.Length; i++)
        {
            string name = $"Уровень домика <b>{i + 1}</b>"; // "Building level 1"
            if (i > 0)
                CheckOrder(levels[i - 1], levels[i], name, result);
            if (levels[i].IsHidden)
                result.Hidden(name, levels[i].requiredLevel);
            Validation.ValidateFields(levels[i], context, result, $"уровня домика <b>{i + 1}</b>"); // "of building level 1", after the name of a field
        }
    }

    /// <summary>Reports a level that can be reached before the previous one, or that gives less population or prosperity.</summary>
    static void CheckOrder(CityBuildingSlotLevelData previous, CityBuildingSlotLevelData level, string name, Validation.Result result)
    {
        if (level.requiredLevel < previous.requiredLevel)
            Error("залочен на меньший уровень, чем предыдущий"); // "requires a lower player level than the previous one"
        if (level.population < previous.population)
            Error("приносит меньше Population, чем предыдущий"); // "gives less population than the previous one"
        if (level.prosperity < previous.prosperity)
            Error("приносит меньше Prosperity, чем предыдущий"); // "gives less prosperity than the previous one"

        void Error(string problem) => result.LogError($"{name} {problem}", Validation.Flags.Default);
    }

    // In the designers' spreadsheets, each level has a row of its own.

    IEnumerable<object>? ISheetRowsList.SheetRows
    {
        get => levels;
        set => levels = (CityBuildingSlotLevelData[])value!;
    }

    string ISheetRowsList.SheetRowsIndexName => nameof(Columns.Level);
    Type ISheetRowsList.SheetRowsType => typeof(CityBuildingSlotLevelData);
}
