using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Lets the player upgrade a factory, step by step. Each step raises the level of the factory, and each level has its own price.</summary>
/// <remarks>There are several kinds of upgrades. The level also determines how many steps of each kind the player can own.</remarks>
public sealed class UpgradesScreen : PurseScreen, IScreenSetup<FactoryEntityBehaviour>
{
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
    readonly Panel _popupContainer;
    readonly UIPrefabView _view = new();
    readonly Label _level = Lettering.Outlined("", 48), _text = Lettering.Plain("", 34);
    readonly SimpleSelectableList _upgrades = new() { prefab = () => new UpgradeView(), With = [new Row { Gap = 18, Align = new(.5f) }] };
    readonly SimpleList _price = new() { prefab = () => new NeedItemStackFull(124), With = [new Row { Gap = 22, Align = new(1, .5f) }] };
    int _selectedIndex = -1;

    // Set when the screen opens.
    FactoryEntityBehaviour _factory = null!;

    public UpgradesScreen()
    {
        _popup.Closing = Close;
        _popup.Rect.Position = new(0, -36);
        _popupContainer = new() { Children = [_popup] };
        _upgrades.selectionChanged += OnSelectionChanged;
        UpgradeButton = new BlockButton(Tone.Leaf, radius: 30)
        {
            FontSize = 46,
            IgnoresDoubleClicks = true,
            Clicked = () => OnClickUpgrade().Forget()
        }.Localized(Upgrade);
        _popup.Content.Add(
            CreatePicture().Sized(448, 448).In(Anchor.Left, new(42, 40, 0, 0)),
            new Column
            {
                Gap = 4,
                Stretches = true,
                Children =
                [
                    _upgrades.Sized(height: UpgradeView.Height),
                    _text.Centred().Sized(height: 80),
                    new Row { Gap = 30, Align = new(0, .5f), Children = [_price.Sized(380, 150), UpgradeButton.Sized(500, 116)] }
                ]
            }.Sized(950).In(Anchor.TopRight, new(0, 80, 22, 0)));
        Body.Add(_popupContainer);
    }

    public BlockButton UpgradeButton { get; }

    public IEnumerable<UpgradeView> Upgrades => _upgrades.Elements<UpgradeView>();

    /// <summary>The price of the next level, or null if the factory has its highest level.</summary>
    ItemStack[]? Cost => Data.levels.At(_factory.Level)?.cost;

    FactoryRecipesData Data => _factory.Recipes!.data;

    UpgradeViewData? Selected => _upgrades.GetElement<UpgradeView>(_selectedIndex)?.Data;

    /// <summary>Returns the kinds of upgrades whose next step the player can buy.</summary>
    public IEnumerable<UpgradeView> GetUpgradableViews() => Upgrades.Where(view => view.Data.CanUpgrade);

    public Task Setup(FactoryEntityBehaviour factory)
    {
        _factory = factory;
        _popup.Board.Localized(factory.Data.caption);
        _view.Set(factory.Data.view);
        _level.Text = $"{factory.Level}";
        _price.SetData(Cost);
        UpgradeButton.SetToneFor(Cost ?? []);
        UpgradeViewData[] upgrades = [.. Data.upgrades?.elements.Select(GetData) ?? []];
        _selectedIndex = -1;
        _upgrades.SetData(upgrades);
        // This calls OnSelectionChanged even if nothing is selected, which updates the button and the text.
        _upgrades.SetSelected(Cost == null ? -1 : Array.FindIndex(upgrades, upgrade => upgrade.CanUpgrade));
        return Task.CompletedTask;
    }

    protected override void Arrange() => _popupContainer.Object.Scale = new(FitWidth(1560));

    /// <summary>Creates the picture of the factory, in front of a disc and with its level on a star.</summary>
    Panel CreatePicture()
    {
        var star = Icons.Image("exp", 150);
        star.Add(_level.On(Anchor.Center, y: -5));
        return new()
        {
            Children =
            [
                new PlateShape(Color.Hex(0xDDEDB8), 224).Drawn().In(Anchor.Fill),
                _view.Sized(480, 480).On(Anchor.Center, y: 16),
                star.On(Anchor.TopLeft, 58, -6)
            ]
        };
    }

    UpgradeViewData GetData(RecipesUpgradeData upgrade)
    {
        int value = _factory.GetUpgradeValue(upgrade.fileId, out int steps);
        return new(upgrade, GetBaseValue(upgrade.type) + value, steps, GetNeedLevel(upgrade, steps, _factory.Level));
    }

    /// <summary>Returns the factory level that unlocks the next step of an upgrade, or -1 if the step is already unlocked.</summary>
    /// <param name="steps">The number of its steps that the player has bought.</param>
    static int GetNeedLevel(RecipesUpgradeData upgrade, int steps, int level)
    {
        int need = level;
        // GetSteps returns how many steps the player can own at a level.
        while (need < upgrade.MaxLevel && steps >= upgrade.GetSteps(need) && upgrade.GetSteps(need) < upgrade.MaxSteps)
            need++;
        return need == level ? -1 : need;
    }

    /// <summary>Returns how many slots the shelf or the queue has without upgrades, or 0 for other kinds of upgrades.</summary>
    int GetBaseValue(RecipesUpgradeType type) => type switch
    {
        RecipesUpgradeType.Storage => Data.bufferStorage,
        // One slot is for the recipe in the machine, not for the queue.
        RecipesUpgradeType.Slots => _factory.Recipes!.BaseSlotCount - 1,
        _ => 0,
    };

    void OnSelectionChanged(int index)
    {
        // Keeps the previous selection if the player clicks an upgrade that is locked or complete.
        if (_upgrades.GetElement<UpgradeView>(index) is { Data.CanUpgrade: false })
        {
            SoundConfig.C.notPossible.PlayOnceInUI();
            _upgrades.SetSelected(_selectedIndex);
            return;
        }
        _selectedIndex = index;
        UpgradeButton.Interactable = Selected != null;
        UpgradeButton.Object.Active = Cost != null;
        _text.Localized(Cost == null ? MaxLevelReached : Selected is { } chosen ? Describe(chosen) : Choose);
    }

    static LString Describe(UpgradeViewData upgrade) =>
        upgrade.UpgradeData.type == RecipesUpgradeType.Exp && Inventory.InstanceReadonly.MaxLevelReached
            ? NoUse
            : SelectedValues[upgrade.UpgradeData.type]![upgrade.FormatStepped];

    async Task OnClickUpgrade()
    {
        if (Locked || Selected is not { } chosen || Cost is not { } cost)
            return;
        using var busy = Lock();
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Recipe))
            return;
        var improved = _upgrades.GetElement<UpgradeView>(_selectedIndex)!;
        DropSystem.Fly(cost, _price.Rect.ScreenAt(.5f, .5f), improved.Rect.ScreenAt(.5f, .5f), this);
        await new Recipes.UpgradeRecipes { recipesId = Data.itemId, upgradeId = chosen.UpgradeData.fileId };
        SoundConfig.C.productionUpgrade.PlayOnceInUI();
        await improved.DropIn().Ended;
        Close();
    }
}
