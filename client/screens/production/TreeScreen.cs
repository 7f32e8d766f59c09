namespace Corvane.Gui;

/// <summary>A basket for ripe fruit, compost and a saw for withered trees.</summary>
public sealed class TreeScreen : ProductionScreen, IScreenSetup<TreeEntityBehaviour>
{
    public Task Setup(TreeEntityBehaviour tree) => Setup(tree, tree.Data.caption);

    protected override IEnumerable<IFarmProductionTool> GetTools()
    {
        var host = (RecipeHostTree)Entity.Host!;
        return host.IsDecayed ? [new RestoreTreeTool(host.data), new ChopTreeTool(host.data)]
            : host.Finished ? [new CollectItemProductionTool(host.data.collectTool!.icon.guid, host.data.collectTool.caption)]
            : [];
    }
}
