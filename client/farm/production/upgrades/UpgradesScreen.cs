using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Lets the player upgrade a factory, step by step. Each step raises the level of the factory, and each level has its own price.</summary>
/// <remarks>The player chooses one of several kinds of upgrades. How many steps of each kind are available also depends on the level.</remarks>
public sealed class UpgradesScreen : PurseScreen, IScreenSetup<FactoryEntityBehaviour>
{
    /// <summary>The descriptions of the next steps. [0] is the total effect after the step.</summary>
    static readonly LkeyCollection<RecipesUpgradeType, LString> SelectedValues = new()
    {
        { RecipesUpgradeType.Exp, "Orders will bring [0] experience for its goods" },
        { RecipesUpgradeType.Money, "Orders will bring [0] coins for its goods" },
        { RecipesUpgradeType.Duration, "Time for everything from this factory: [0]" },
        { RecipesUpgradeType.Slots, "One more place in the queue" },
        { RecipesUpgradeType.Storage, "More room on the shelf" },
    };
    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey Choose = "Choose what to improve";
    static readonly Lkey NoUse = "You are at the highest level and need no experience. Later steps need this one.";
    static readonly Lkey MaxLevelReached = "This factory can't get any better";

    readonly Popup _popup = new("", 1500, 840);
    readonly UIPrefabView _view = new();
    readonly Label _level = Lettering.Outlined("", 48), _text = Lettering.Plain("", 34);
    readonly UpgradeList _upgrades = new() { prefab = () => new UpgradeView(), With = [new Row { Gap = 18, Align = new(.5f) }] };
    readonly SimpleList _price = new() { prefab = () => new NeedItemStackFull(124), With = [new Row { Gap = 22, Align = new(1, .5f) }] };

    /// <summary>The factory whose upgrades are shown. Set when the screen opens.</summary>
    FactoryEntityBehaviour _factory = null!;

    public UpgradesScreen()
    {
        UpgradeButton.Clicked = () => OnClickUpgrade().Forget();
        _upgrades.selectionChanged += OnSelectionChanged;
        _popup.Closing = Close;
        _popup.Rect.Position = new(0, -36);
        _popup.Content.Add(
            CreatePicture().Sized(448, 448).In(Anchor.Left, new(42, 40, 0, 0)),
            CreateOffer().Sized(950).In(Anchor.TopRight, new(0, 80, 22, 0)));
        Body.Add(new Panel { With = [new WindowFit(_popup.Rect.Size.X + 60)], Children = [_popup] });
    }

    public BlockButton UpgradeButton { get; } =
        new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, IgnoresDoubleClicks = true }.Localized(Upgrade);

    public IEnumerable<UpgradeView> Upgrades => _upgrades.Elements<UpgradeView>();

    /// <summary>The price of the next level, or null if the factory has its highest level.</summary>
    ItemStack[]? Cost => FactoryData.GetUpgradeCost(_factory.Level);

    FactoryRecipesData FactoryData => _factory.Recipes!.data;

    public IEnumerable<UpgradeView> GetUpgradableViews() => Upgrades.Where(view => view.Data.CanUpgrade);

    public Task Setup(FactoryEntityBehaviour factory)
    {
        _factory = factory;
        _popup.Board.Localized(factory.Data.caption);
        _view.Set(factory.Data.view);
        _level.Text = $"{factory.Level}";
        _price.SetData(Cost);
        UpgradeButton.SetToneFor(Cost ?? []);
        UpgradeButton.Object.Active = Cost != null;
        _upgrades.SetData(FactoryData.upgrades?.elements.Select(upgrade => UpgradeViewData.Get(factory, upgrade)));
        _upgrades.SetSelected(Cost == null ? null : GetUpgradableViews().FirstOrDefault()?.Object);
        return Task.CompletedTask;
    }

    Panel CreatePicture()
    {
        var disc = new PlateShape(Color.Hex(0xDDEDB8), 224).Drawn();
        var star = Icons.Image("exp", 150);
        star.Add(_level.On(Anchor.Center, y: -5));
        return new() { Children = [disc.In(Anchor.Fill), _view.Sized(480, 480).On(Anchor.Center, y: 16), star.On(Anchor.TopLeft, 58, -6)] };
    }

    Column CreateOffer() => new()
    {
        Gap = 4,
        Stretches = true,
        Children =
        [
            _upgrades.Sized(height: UpgradeView.Height),
            _text.Centred().Sized(height: 80),
            new Row { Gap = 30, Align = new(0, .5f), Children = [_price.Sized(380, 150), UpgradeButton.Sized(500, 116)] }
        ]
    };

    /// <summary>Updates the button and the description. Called after each selection. The index is -1 if nothing is selected.</summary>
    void OnSelectionChanged(int index)
    {
        var selected = _upgrades.GetElement<UpgradeView>(index);
        UpgradeButton.Interactable = selected != null;
        _text.Localized(Cost == null ? MaxLevelReached : selected == null ? Choose : Describe(selected.Data));
    }

    static LString Describe(UpgradeViewData upgrade) =>
        upgrade.UpgradeData.type == RecipesUpgradeType.Exp && Inventory.InstanceReadonly.MaxLevelReached
            ? NoUse
            : SelectedValues[upgrade.UpgradeData.type]![upgrade.FormatStepped];

    /// <summary>Buys the next step of the selected upgrade, and closes the screen.</summary>
    async Task OnClickUpgrade()
    {
        var selected = _upgrades.GetElement<UpgradeView>(_upgrades.selectedIndex);
        if (Locked || selected == null || Cost is not { } cost)
            return;
        using var busy = Lock();
        bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Recipe);
        if (!canPay)
            return;
        DropSystem.Fly(cost, _price.Rect.ScreenAt(.5f, .5f), selected.Rect.ScreenAt(.5f, .5f), this);
        await new Recipes.UpgradeRecipes { recipesId = FactoryData.itemId, upgradeId = selected.Data.UpgradeData.fileId };
        SoundConfig.C.productionUpgrade.PlayOnceInUI();
        await selected.DropIn(selected.Data.Steps).Ended;
        Close();
    }

    /// <summary>The list of upgrades. The player can't select those that are locked or complete.</summary>
    sealed class UpgradeList : SimpleSelectableList
    {
        protected override void Handler(SceneObject element)
        {
            if (element.Get<UpgradeView>()!.Data.CanUpgrade)
                base.Handler(element);
            else
                SoundConfig.C.notPossible.PlayOnceInUI();
        }
    }
}
