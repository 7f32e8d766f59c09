using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>What one more animal costs, and the button that buys it.</summary>
public sealed class AnimalBuySlotTooltip : TooltipBase
{
    readonly ItemStackView _cost;
    RecipeHostAnimals? _host;

    public AnimalBuySlotTooltip() : this(new ItemStackView(), new BlockButton(Tone.Leaf, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true, Rect = { Size = new(220, 70) } }.Localized(GlobalKeys.Buy))
    {
    }

    AnimalBuySlotTooltip(ItemStackView cost, BlockButton buyButton) : base(cost, buyButton)
    {
        _cost = cost;
        buyButton.Clicked = () => OnBuyClick().Forget();
    }

    public void Show(UIRect target, RecipeHostAnimals host)
    {
        _host = host;
        _cost.SetData(host.UpgradeCost);
        Show(target, changeEvent: null);
    }

    async Task OnBuyClick()
    {
        if (_host is { UpgradeCost: { exists: true } price } host)
            await UserGlobal.SendRequestIfEnough([price], new Recipes.UpgradeQueue { building = host.sceneId }, LocationType.Recipe);
    }
}
