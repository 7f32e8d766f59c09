using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Gui.Farm;

/// <summary>Makes all goods of a factory better, step by step. Each step is a level of the factory, and each level has its price.</summary>
public sealed class UpgradesScreen : UIScreen, IScreenSetup<FactoryEntityBehaviour>
{
    static readonly LkeyCollection<RecipesUpgradeType, LString> SelectedValues = new()
    {
        { RecipesUpgradeType.Exp, "All factory goods will earn you [0] more experience" },
        { RecipesUpgradeType.Money, "All factory goods will earn you [0] more money" },
        { RecipesUpgradeType.Duration, "All factory goods will take [0] less duration" },
        { RecipesUpgradeType.Slots, "The factory gets extra slot" },
        { RecipesUpgradeType.Storage, "The factory gets extra storage" },
    };
    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey Choose = "Choose what shall get better";
    static readonly Lkey MaxLevelReached = "This factory can't get any better";

    readonly Popup _popup = new("", 1120, 700);
    readonly Label _level = Lettering.Plain("", 40), _text = Lettering.Sentence("", 32);
    readonly SimpleSelectableList _upgrades = new() { prefab = () => new UpgradeView(), With = [new Row { Gap = 24, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop, Size = new(0, 208), Position = new(0, -138) } };
    readonly Panel _price = new() { With = [new Row { Gap = 22, Align = new(.5f) }], Rect = { Anchor = Anchor.BottomLeft, Size = new(440, 140), Position = new(90, 40) } };
    int _selectedIndex = -1;

    // It is there while the screen is open.
    FactoryEntityBehaviour _factory = null!;

    public UpgradesScreen()
    {
        _popup.Closing = Close;
        _level.Rect.Anchor = Anchor.Top;
        _level.Rect.Position = new(0, -62);
        _text.Align = new(.5f);
        _text.Rect.Anchor = Anchor.FillTop;
        _text.Rect.Size = new(-160, 90);
        _text.Rect.Position = new(0, -372);
        _upgrades.selectionChanged += OnSelectionChanged;
        UpgradeButton.Clicked = () => OnClickUpgrade().Forget();
        foreach (var part in (UIComponent[])[_level, _text, _upgrades, _price, UpgradeButton])
            _popup.Content.Object.AddChild(part);
        Children = [_popup];
    }

    public BlockButton UpgradeButton { get; } = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, IgnoresDoubleClicks = true, Rect = { Anchor = Anchor.BottomRight, Size = new(440, 104), Position = new(-90, 46) } }.Localized(Upgrade);

    /// <summary>One for each kind.</summary>
    public IEnumerable<UpgradeView> Upgrades => _upgrades.Elements<UpgradeView>();

    /// <summary>What the next level costs; null when there is none.</summary>
    ItemStack[]? Cost => Data.levels.At(_factory.Level)?.cost;

    FactoryRecipesData Data => _factory.Recipes!.data;

    UpgradeViewData? Selected => _upgrades.GetElement<UpgradeView>(_selectedIndex)?.Data;

    /// <summary>The kinds that have a step open.</summary>
    public IEnumerable<UpgradeView> GetUpgradableViews() => Upgrades.Where(view => view.Data.CanUpgrade);

    public Task Setup(FactoryEntityBehaviour factory)
    {
        _factory = factory;
        _popup.Board.Localized(factory.Data.caption);
        _level.Localized(GlobalKeys.LevelNumber[factory.Level]);
        _price.Object.DestroyChildren();
        foreach (var stack in Cost ?? [])
            _price.Object.AddChild(new NeedItemStackFull(124)).SetData(stack);
        UpgradeViewData[] upgrades = [.. Data.upgrades?.elements.Select(GetData) ?? []];
        _selectedIndex = -1;
        _upgrades.SetData(upgrades);
        _upgrades.SetSelected(Cost == null ? -1 : Array.FindIndex(upgrades, upgrade => upgrade.CanUpgrade));
        return Task.CompletedTask;
    }

    /// <summary>The level at which the factory gets the next step of an upgrade; -1 when it has it already.</summary>
    static int GetNeedLevel(RecipesUpgradeData upgrade, int steps, int level)
    {
        int need = level;
        while (need < upgrade.MaxLevel && steps >= upgrade.GetSteps(need) && upgrade.GetSteps(need) < upgrade.MaxSteps)
            need++;
        return need == level ? -1 : need;
    }

    UpgradeViewData GetData(RecipesUpgradeData upgrade)
    {
        int steps = Recipes.InstanceReadonly.GetUpgradeSteps(Data, upgrade.fileId);
        return new(upgrade, GetBaseValue(upgrade.type) + steps * upgrade.step, steps, GetNeedLevel(upgrade, steps, _factory.Level));
    }

    /// <summary>Before any upgrade. The machine itself doesn't count as a slot.</summary>
    int GetBaseValue(RecipesUpgradeType type) => type switch
    {
        RecipesUpgradeType.Storage => Data.bufferStorage,
        RecipesUpgradeType.Slots => _factory.Recipes!.BaseSlotCount - 1,
        _ => 0,
    };

    void OnSelectionChanged(int index)
    {
        if (_upgrades.GetElement<UpgradeView>(index) is { Data.CanUpgrade: false })
        {
            SoundConfig.C.notPossible.PlayOnceInUI();
            _upgrades.SetSelected(_selectedIndex);
            return;
        }
        _selectedIndex = index;
        UpgradeButton.Interactable = Selected != null;
        UpgradeButton.Object.Active = Cost != null;
        _text.Localized(Cost == null ? MaxLevelReached : Selected is { } chosen ? SelectedValues[chosen.UpgradeData.type]![chosen.FormatStepped] : Choose);
    }

    async Task OnClickUpgrade()
    {
        if (Locked || Selected is not { } chosen || Cost is not { } cost)
            return;
        using var busy = Lock();
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Recipe))
            return;
        await new Recipes.UpgradeRecipes { recipesId = Data.itemId, upgradeId = chosen.UpgradeData.fileId };
        SoundConfig.C.productionUpgrade.PlayOnceInUI();
        Close();
    }
}
