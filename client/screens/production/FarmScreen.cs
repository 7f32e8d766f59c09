/*
 * Offers either the sickle or the seeds, never both, and no tools while a crop is still growing.
 * The crop chosen last is remembered in the PlayerMap, so the next field opens with it in hand.
 */
namespace Corvane.Gui;

/// <summary>Seeds for empty fields, a sickle for ripe ones.</summary>
public sealed class FarmScreen : ProductionScreen, IScreenSetup<FarmEntityBehaviour>
{
    static readonly Lkey Fields = "Fields";

    public override bool Releasable => false;

    public override ScreenType screenType => ScreenType.Field;

    public Task Setup(FarmEntityBehaviour field) => Setup(field, Fields);

    protected override IEnumerable<IFarmProductionTool> GetTools()
    {
        var host = (RecipeHostFarm)Entity.Host!;
        if (host.Finished)
            return [new CollectItemProductionTool(host.data.collectTool!.icon.guid, host.data.collectTool.caption)];
        return host.CanStart ? host.data.elements.OrderBy(recipe => recipe.level).Select(recipe => new PushItemProductionTool(recipe)) : [];
    }

    /// <summary>
    /// Falls back to the first unlocked tool when the remembered crop isn't among the tools, as
    /// with a ripe field.
    /// </summary>
    protected override IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) =>
        tools.FirstOrDefault(tool => tool is PushItemProductionTool crop && crop.Recipe.fileId == Scene.PlayerMap.LastSown) ?? base.GetDefaultTool(tools);

    /// <summary>
    /// Called for the player's own choice, not for the default tool. The sickle leaves the
    /// remembered crop alone.
    /// </summary>
    protected override void OnChosen(IFarmProductionTool tool)
    {
        if (tool is PushItemProductionTool crop)
            Scene.PlayerMap.LastSown = crop.Recipe.fileId;
    }
}
