namespace Corvane;

/// <summary>General settings of the game, and the records that code refers to directly.</summary>
/// <remarks>
/// Content files set the fields by their names. The values here are the defaults. Fields with <c>null!</c> have none and must be set there.
/// The other parts of this class contain the settings, with one topic in each file, such as GlobalConfigs.Levels.cs.
/// </remarks>
public partial class GlobalConfigs : GameItemSingleton<GlobalConfigs>, IGlobalData<GlobalConfigData>
{
    public HomeSceneData homeScene = null!;
    public CommonItems items = new();
    public CommonSlots slots = new();
    public CommonEntities entities = new();
    public CommonCharacters characters = new();
    public CommonMovables movables = new();
    public CommonTales tales = new();

    /// <summary>The settings that operators can change while the server runs.</summary>
    public Global<GlobalConfigData> global = new();

    public GlobalConfigData Data => global.GetData(itemId)!;
    public IGlobal Global => global;
    public Guid BucketGuid => itemId.ToGuid();
    public bool ShowInAdminMenu => true;

    /// <summary>Registers the items that players get at the start and for new levels, so that other records may require them.</summary>
    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        context.AddUsage(newPlayerResources, this, level: 1, required: false);
        for (int level = 1; level <= levels.Length; level++)
            context.AddUsage(levels[level - 1].awards, this, level, required: false);
        RegisterBarnItems(context);
    }

    /// <summary>Registers the items for upgrades of the barn. Otherwise, the validation could report that nothing gives them.</summary>
    /// <remarks>
    /// Some of their sources, such as the season pass, register no items. The context keeps only the lowest level of each item. So the highest possible one
    /// matters only for items without a registered source.
    /// </remarks>
    void RegisterBarnItems(Validation.Context context)
    {
        foreach (var upgrade in storage)
            context.AddUsage(upgrade.cost, this, level: int.MaxValue, required: false);
    }
}
