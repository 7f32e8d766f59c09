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
    public override Task OnPlacedFromShop() => ReplaceView(EmptyView);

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

    protected override void OnReplaceView() => Foliage.DressTree(View!.Model, ripe: IsCurrentView(MainView));

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsDecayed: true } or { Finished: true })
            ScreenController.Screen<TreeScreen>().Show(this).Forget();
        else
            ShowSpeedupTooltip();
    }

    void ShowState() => ReplaceView(Recipes switch
    {
        { IsDecayed: true } => DecayView,
        { Finished: false } => EmptyView,
        _ => MainView,
    }).Forget();

    /// <summary>Without fruit.</summary>
    string EmptyView => field ??= MainView + "Growing";

    string DecayView => field ??= MainView + "Withered";
}
