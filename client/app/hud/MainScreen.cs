/*
 * Places the counters, the settings button and the shop button in one panel that is kept within
 * the safe area. `Arrange` moves two counters according to the screen's width, and activation
 * switches only the shop button. The back button first ends a selection or a world tool. Other
 * code reaches the screen through `Instance`, which `OnCreate` sets.
 */
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>What lies over the world for as long as the game runs: the counters of all that the player has.</summary>
public sealed class MainScreen : UIScreen, IScreenSetup, IBackButtonCustomHandler
{
    static readonly Lkey Shop = "Shop";

    static MainScreen? s_instance;

    readonly Panel _safeArea = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ExpView _experience = new();
    readonly MiscCount _population = new(MiscCount.Types.Population, 164);
    readonly StorageCount _storage = new();
    readonly MoneyCount _money = new();
    readonly CashCount _cash = new();
    readonly MenuButton _shop = new(Tone.Honey, "bakery", Shop.ToString(), 148);

    public MainScreen()
    {
        // The shade is a child of the screen itself and not of `_safeArea`, so the adapter's safe
        // area doesn't apply to it.
        Object.AddChild(new Shade());
        Put(_experience, Anchor.TopLeft, 76);
        Put(_population, Anchor.TopLeft, 478);
        Put(_storage, Anchor.TopLeft, 694);
        Put(_money, Anchor.TopRight, -330);
        Put(_cash, Anchor.TopRight, -122);
        Put(new RoundButton(Tone.Milk, "settings") { With = [UIButton.Open<SettingsScreen>()] }, Anchor.TopRight, -22);
        With = [new AutoScreenSystem(), new ScreenSizeAdapter { safeAreas = [_safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        _shop.Rect.Anchor = Anchor.BottomRight;
        _shop.Rect.Position = new(-24, 28);
        _shop.Object.Add(UIButton.Open<ShopScreen>());
        _safeArea.Object.AddChild(_shop);
        Children = [_safeArea];
    }

    /// <summary>None while the game loads.</summary>
    public static MainScreen? Instance => s_instance.Alive();

    /// <summary>
    /// `MemoryController` tracks only releasable screens, so this one doesn't get into its list.
    /// </summary>
    public override bool Releasable => false;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup() => Task.CompletedTask;

    protected override void OnCreate() => s_instance = this;

    /// <summary>In narrow windows two of the counters go to a second row.</summary>
    protected override void Arrange()
    {
        bool isNarrow = ScreenWidth < 1640;
        // The wide positions repeat those of the constructor, so change both together. The two
        // counters stay 216 apart in either layout: 478 and 694, or 76 and 292 in a row that is 84
        // lower.
        _population.Rect.Position = isNarrow ? new(76, -116) : new(478, -32);
        _storage.Rect.Position = isNarrow ? new(292, -116) : new(694, -32);
    }

    protected internal override Task OnActivate(bool push)
    {
        _shop.Object.Active = true;
        return base.OnActivate(push);
    }

    /// <summary>The panels of buildings need the room.</summary>
    protected internal override Task OnDeactivate(bool pop)
    {
        _shop.Object.Active = false;
        return base.OnDeactivate(pop);
    }

    /// <summary>Ends what the player does in the world.</summary>
    public bool HandleBackClick()
    {
        var scene = WorldController.Instance?.CurrentScene;
        if (App.Pointers.Selected == null && scene is not { WorldToolActive: true })
            return false;
        App.Pointers.Selected = null;
        scene?.StartWorldTool(null);
        return true;
    }

    protected override void OnPlaySound(SoundEvent sound) { }

    /// <summary>
    /// The offset counts from the anchor, so counters at the right edge need a negative `x`.
    /// </summary>
    void Put(UIComponent counter, Anchor anchor, float x)
    {
        counter.Rect.Anchor = anchor;
        counter.Rect.Position = new(x, -32);
        _safeArea.Object.AddChild(counter);
    }
}
