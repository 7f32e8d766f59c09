using Corvane.Farm;
using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>The academy teaches factories: all that can learn something, with what they know and what the next lesson costs.</summary>
public sealed class UpgradesCenterScreen : StallScreen, IScreenSetup, IScreenSetup<UpgradesCenterItemViewData[]>
{
    static readonly Lkey Header = "Academy";

    readonly SimpleList _list = new() { prefab = () => new UpgradesCenterItemView(), With = [new Grid { CellSize = new(UpgradesCenterItemView.Width, UpgradesCenterItemView.Height), Gap = new(20, 22), Align = new(0, 1), Padding = new(20, 16) }] };
    readonly ScrollView _scrollRect = new() { Vertical = true, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = new(4, 0, 4, 6) } };

    public UpgradesCenterScreen() : base(Header, StallWindow.Travel)
    {
        _scrollRect.Content = _list.Rect;
        Content.Add(_scrollRect);
        Body.Add(Tooltip);
    }

    /// <summary>Explains what a factory has learned.</summary>
    public MessageTooltip Tooltip { get; } = new();

    public IEnumerable<UpgradesCenterItemView> Factories => _list.Elements<UpgradesCenterItemView>();

    /// <summary>In the order of the shop: those on the farm, and those that the player could buy now.</summary>
    public static IEnumerable<UpgradesCenterItemViewData> GetData()
    {
        if (GameScenePlayerMap.Get() is not { } map)
            yield break;
        foreach (var offer in ShopData.Instance.pages.SelectMany(page => page.availableElements).OfType<ShopEntityItemData>())
        {
            if (offer.EntityData is not ProductionBuildingData { recipes: FactoryRecipesData { upgrades: not null } recipes } building)
                continue;
            var factory = map.GetEntity(building.itemId) as FactoryEntityBehaviour;
            if (factory != null || offer.GetRequirement().Satisfied())
                yield return new(building, recipes, factory);
        }
    }

    public Task Setup() => Setup([.. GetData()]);

    public Task Setup(UpgradesCenterItemViewData[] factories)
    {
        _list.SetData(factories);
        _scrollRect.Value = new(0, 1);
        return Task.CompletedTask;
    }

    /// <summary>The button of that factory; null when it isn't listed.</summary>
    public BlockButton? GetUpgradeButton(PlayerEntityData building) => Factories.FirstOrDefault(view => view.BuildingData.Equals(building))?.UpgradeButton;

    /// <summary>Lets the player choose what a factory learns.</summary>
    public async Task Upgrade(FactoryEntityBehaviour factory)
    {
        await ScreenController.Screen<UpgradesScreen>().Show(factory).WaitForClose();
        foreach (var view in Factories)
            view.UpdateData();
    }
}
