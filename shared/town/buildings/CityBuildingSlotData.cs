namespace Corvane;

/// <summary>A building in the town, with its levels.</summary>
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

    /// <summary>Whether the building has no screen of its own.</summary>
    public bool screenless;

    /// <summary>The wall around the building while it is under construction.</summary>
    public EntityWallInstanceData wall = new();

    /// <summary>What the <see cref="unlockCharacter"/> says about the building.</summary>
    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>Not used: when the building is unlocked, the screen shows the building itself.</summary>
    public AssetReferenceSprite unlockImage = new();

    /// <summary>The settings of each level. The first entry is level 1. Players can only reach the <see cref="availableLevels"/>.</summary>
    public CityBuildingSlotLevelData[] levels = [];

    CityBuildingSlotLevelData[]? _availableLevels;

    public override Type InstanceType => typeof(CityBuildingInstanceData);

    /// <summary>The levels that players can reach. Always contains at least the first one.</summary>
    /// <remarks>
    /// Computed only once, at the first access. It depends on the highest player level, which must therefore be the same in all variants of the configuration.
    /// </remarks>
    public CityBuildingSlotLevelData[] availableLevels =>
        _availableLevels ??= [.. levels.TakeWhile((level, index) => index == 0 || !level.IsHidden)];

    /// <summary>Whether the building increases the town's prosperity.</summary>
    public bool IsInfrastructure => availableLevels is [{ prosperity: > 0 }, ..];

    /// <summary>Whether the building increases the town's population. Also true for the farmhouse, whose type isn't a house.</summary>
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
            Validation.ValidateFields(levels[i], context, result, $"уровня домика <b>{i + 1}</b>"); // The same, as a part of a sentence.
        }
    }

    /// <summary>Reports a level that can be reached before the previous one, or that gives less population or prosperity.</summary>
    static void CheckOrder(CityBuildingSlotLevelData previous, CityBuildingSlotLevelData level, string name, Validation.Result result)
    {
        if (level.requiredLevel < previous.requiredLevel)
            result.LogError(name + " залочен на меньший уровень, чем предыдущий", Validation.Flags.Default);
        if (level.population < previous.population)
            result.LogError(name + " приносит меньше Population, чем предыдущий", Validation.Flags.Default);
        if (level.prosperity < previous.prosperity)
            result.LogError(name + " приносит меньше Prosperity, чем предыдущий", Validation.Flags.Default);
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
