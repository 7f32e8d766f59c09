using Corvane.Farm;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>The panel for trees. It offers a basket for ripe fruit, and compost and a saw for withered trees.</summary>
public sealed class TreeScreen : WorldToolScreen<TreeEntityBehaviour>
{
    /// <summary>The trees on which a tool was used since the screen was last activated. A tool is used on each tree only once.</summary>
    readonly HashSet<TreeEntityBehaviour> _appliedEntities = [];

    /// <summary>Whether the selected tree has ripe fruit. Otherwise it has withered.</summary>
    bool _collectMode;

    protected override bool WorksOnPress => _collectMode;

    public override async Task Setup(TreeEntityBehaviour tree)
    {
        await base.Setup(tree);
        if (tree.Recipes is { Finished: true })
            TreeTutorial.StartCollect().Forget();
        else if (tree.Recipes is { CanRestore: true })
            TreeTutorial.StartRestore().Forget();
    }

    protected internal override Task OnActivate(bool push)
    {
        _appliedEntities.Clear();
        return base.OnActivate(push);
    }

    protected override void SelectEntity() => _collectMode = Entity.Recipes is { Finished: true };

    protected override bool CanSelect(TreeEntityBehaviour tree) => tree.Recipes is { IsDecayed: true } or { Finished: true } || tree == Entity;

    protected override void OnRefresh()
    {
        if (Entity.IsDestroyed || Entity.Recipes is not { } host)
        {
            Close();
            return;
        }
        var data = host.data;
        if (_collectMode && host.Finished)
            SetTools([new CollectTreeItemProductionTool(data.collectTool!)]);
        else if (!_collectMode && host.IsDecayed)
            SetTools([new RestoreTreeTool(data.restoreTool!, Entity), new ChopTreeTool(data.chopTool!, Entity)]);
    }

    protected override bool CanBeginAnywhere => _appliedEntities.Contains(Entity);

    protected override bool CanUseToolOn(TreeEntityBehaviour tree) => _appliedEntities.Add(tree);
}
