using Corvane.Farm;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>A basket for ripe fruit, compost and a saw for withered trees.</summary>
public sealed class TreeScreen : WorldToolScreen<TreeEntityBehaviour>
{
    /// <summary>Each tree gets a tool once, until something has come over the panel: the player may have been asked for what was missing.</summary>
    readonly HashSet<TreeEntityBehaviour> _appliedEntities = [];

    /// <summary>Ripe trees get the basket; else the tree is withered.</summary>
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

    protected override bool IsServed => _appliedEntities.Contains(Entity);

    protected override bool MayTouch(TreeEntityBehaviour tree) => _appliedEntities.Add(tree);
}
