using Corvane.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>The free award of a stage. A click takes it, or explains it if it can't be taken.</summary>
public class SeasonPassAwardView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    protected const float Side = 156;

    static readonly Lkey Take = "Take";

    readonly ShapeImage _card = new();
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _count = Lettering.Outlined("", 32);
    readonly UIComponent _taken = Badge.Check(24);

    public SeasonPassAwardView()
    {
        Rect.Size = new(Side);
        TakeButton = new BlockButton(Tone.Leaf, radius: 22) { FontSize = 32, IgnoresDoubleClicks = true, Clicked = OnClick }.Localized(Take);
        With = [_card, new Button { Clicked = OnClick }];
        // The button hangs over the lower edge.
        Children = [_picture, _count.On(Anchor.Bottom, y: 32), _taken.On(Anchor.TopRight, 14, 14), TakeButton.Sized(148, 66).On(Anchor.Bottom, y: -26)];
    }

    public enum AwardItemState
    {
        /// <summary>The player hasn't reached the award's stage.</summary>
        NotAvailable = 0,

        Ready = 1,
        Taken = 2,

        /// <summary>The award needs the golden pass, which the player doesn't have.</summary>
        Locked = 3,
    }

    public BlockButton TakeButton { get; }

    public SeasonPassRewardsTab.AwardItemBaseData AwardData { get; private set; } = null!;

    /// <summary>The state that the view shows. While changes are animated, it may differ from the award's state in <see cref="AwardData"/>.</summary>
    public AwardItemState State { get; private set; }

    public bool IsPerk => AwardData is SeasonPassRewardsTab.AwardPerkData;

    /// <summary>Whether the player has reached the award's stage and may take the award, or has already taken it.</summary>
    public bool Completed => AwardData.state is AwardItemState.Ready or AwardItemState.Taken;

    /// <summary>Whether the player can take the award now. Perks are active automatically, so they are never taken.</summary>
    public bool CanTakeAward => !IsPerk && State == AwardItemState.Ready;

    protected virtual bool IsGolden => false;

    protected virtual Tone Tone => Palette.Card;

    /// <summary>Shows an award. Called often with the same award, so the picture is loaded only if it has changed.</summary>
    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        // The state is shown separately, so it doesn't matter for the comparison.
        bool isSameAward = AwardData is { } before && before with { state = data.state } == data;
        AwardData = data;
        if (!isSameAward)
            Show(data).Forget();
        SetState(data.state);
    }

    public virtual void SetState(AwardItemState state)
    {
        State = state;
        bool isTaken = state == AwardItemState.Taken;
        _card.Shape = new BlockShape(isTaken ? Tone.Off : Tone, 26, 7);
        _picture.Color = Color.White.Fade(isTaken ? .5f : 1);
        _taken.Object.Active = isTaken;
        TakeButton.Object.Active = CanTakeAward;
    }

    /// <summary>Animates that the award has become available.</summary>
    public Tween PlayGet() => (CanTakeAward ? TakeButton : (UIComponent)this).Pop();

    async Task Show(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        bool isLarge = data is SeasonPassRewardsTab.AwardStackData { HasCounter: false };
        float size = isLarge ? 150 : 118;
        _picture.Sized(size, size).On(Anchor.Center, y: isLarge ? 6 : 14);
        _count.Object.Active = !isLarge;
        _count.Localized(data.Text);
        var loading = data.GetSprite();
        if (!loading.IsCompleted)
            _picture.Show(null);
        var sprite = await loading;
        if (AwardData == data)
            _picture.Alive()?.Show(sprite);
    }

    void OnClick()
    {
        if (CanTakeAward)
            TakeAward().Forget();
        else
            Object.GetAbove<SeasonPassRewardsTab>()?.ShowTooltip(Rect, AwardData);
    }

    /// <summary>Gives the player the award, or diamonds instead if the player can't use it yet and prefers them.</summary>
    async Task TakeAward()
    {
        if (Object.GetAbove<SeasonPassScreen>() is not { Locked: false } screen || SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        using var busy = screen.Lock();
        var data = (SeasonPassRewardsTab.AwardStackData)AwardData;
        // False if the player's level is too low for the item.
        bool canUse = season.IsAwardAvailable(data.index, IsGolden);
        if (!canUse)
        {
            bool takesDiamonds = await OfferDiamonds(data);
            if (!takesDiamonds)
                return;
        }
        await new SeasonPass.GetAward { index = data.index, isGolden = IsGolden };
        GameSceneSeasonPass.Get()?.UpdateAwardsCounter();
        var shown = await ShowTaken(canUse ? data : new(ItemStack.Cash(data.cashCompensation)), IsGolden ? null : GetGoldenAwards(season, data.index));
        if (data.standEnabled)
            screen.UpdateStand();
        if (canUse)
            await Use(data.award, shown);
    }

    /// <summary>Lets the player choose between diamonds and waiting.</summary>
    /// <returns>True for diamonds.</returns>
    async Task<bool> OfferDiamonds(SeasonPassRewardsTab.AwardStackData data)
    {
        bool isAccepted = await ScreenController.Screen<SeasonPassLockedAwardScreen>().Show(data).WaitForResult<SeasonPassLockedAwardScreen, bool>();
        AnalyticsEvent.SeasonPassCompensation(IsGolden, data.index, isAccepted).ClientTrack();
        return isAccepted;
    }

    /// <summary>Opens the screen that shows a taken award.</summary>
    static async Task<SeasonPassAwardScreen> ShowTaken(
        SeasonPassRewardsTab.AwardStackData taken, SeasonPassRewardsTab.AwardItemBaseData[]? goldenAwards)
    {
        // The counters leave the award out until the screen closes and the award flies to them.
        var flying = new FakeStack(taken.award).Fly();
        try
        {
            return await ScreenController.Screen<SeasonPassAwardScreen>().Show(new SeasonPassAwardScreen.ViewData(taken, goldenAwards, flying));
        }
        catch
        {
            flying.Dispose();
            throw;
        }
    }

    /// <summary>Opens a chest or lets the player place a decoration, as soon as the screen that shows it has closed. Does nothing for other awards.</summary>
    static async Task Use(ItemStack award, SeasonPassAwardScreen shown)
    {
        if (award.stackType == StackType.DropTable && award.dropTable is SurpriseDecorChest chest)
        {
            await shown;
            await GameSceneBureau.OpenPendingSurpriseDecorChest(chest);
        }
        else if (award.stackType == StackType.FarmDecor && ShopData.Instance.GetItem(award.decorData) is { } decor)
        {
            await shown;
            await Place(decor);
        }
    }

    /// <summary>Returns the golden awards that the player would get by buying the golden pass, or null if the player already has it.</summary>
    static SeasonPassRewardsTab.AwardItemBaseData[]? GetGoldenAwards(SeasonPassProgress season, int stage) =>
        season.HasGoldenPass || season.IsReceived(stage, isGolden: true)
            ? null
            : [.. Enumerable.Range(0, season.lastCompletedStage + 1).Select(lit => SeasonPassRewardsTab.AwardItemBaseData.Create(season, lit, isGold: true))];

    /// <summary>Lets the player place a new decoration on the farm.</summary>
    static async Task Place(IShopEntityItem decor)
    {
        using var quiet = AutoScreenSystem.Lock();
        using var undisturbed = TutorialSystem.Lock();
        await ScreenController.LeaveFor(() => decor.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }
}

/// <summary>The golden award of a stage, for players with the golden pass.</summary>
public sealed class SeasonPassAwardGoldenView : SeasonPassAwardView
{
    /// <summary>The colours of everything that belongs to the golden pass.</summary>
    public static readonly Tone Gold = new(Color.Hex(0xFFE28A), Color.Hex(0xFFF5CB), Color.Hex(0xD99A2B), Tone.Honey.Ink);

    readonly Image _locker = Icons.Image("lock", 62);

    public SeasonPassAwardGoldenView() => this.Add(_locker.On(Anchor.TopRight, 12, 14));

    protected override bool IsGolden => true;

    protected override Tone Tone => Gold;

    public override void SetState(AwardItemState state)
    {
        _locker.Object.Active = state == AwardItemState.Locked;
        // Undoes the changes of PlayUnlock.
        _locker.Object.Scale = Vector3.One;
        _locker.Color = Color.White;
        base.SetState(state);
    }

    /// <summary>Animates how the padlock swings open and disappears.</summary>
    public Tween PlayUnlock() => _locker.Animate(0, 1, .5f, time =>
    {
        _locker.Object.Angles = new(0, 0, -25 * MathF.Sin(time * MathF.PI));
        _locker.Object.Scale = new(1 + .5f * time);
        _locker.Color = Color.White.Fade(1 - time);
    }, Ease.OutQuad).InRealTime();
}
