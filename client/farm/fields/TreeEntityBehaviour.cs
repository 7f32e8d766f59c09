using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A fruit tree: growing, full of fruit, or withered after its last harvest.</summary>
public sealed class TreeEntityBehaviour : ProductionEntityBehaviour
{
    readonly Growth _growth;

    public TreeEntityBehaviour() => _growth = new(() => Recipes, ShowState);

    public override RecipeHostTree? Recipes => RecipesHost<RecipeHostTree>();

    /// <summary>The first fruit has still to grow.</summary>
    public override Task OnPlacedFromShop() => ReplaceView(GrowingView);

    public override void UpdateRecipes()
    {
        ShowState();
        _growth.Follow();
    }

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    protected override void OnReplaceView() => Foliage.DressTree(View!, ripe: IsCurrentView(Data.view.guid));

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsDecayed: false, Finished: false })
            ShowProgress();
        else
            ScreenController.Screen<TreeScreen>().Show(this).Forget();
    }

    void ShowState() => ReplaceView(Recipes switch
    {
        { IsDecayed: true } => WitheredView,
        { Finished: false } => GrowingView,
        _ => Data.view.guid,
    }).Forget();

    string GrowingView => field ??= Data.view.guid + "Growing";
    string WitheredView => field ??= Data.view.guid + "Withered";
}
