namespace Corvane.Gui.Services;

/// <summary>Lets the player choose between the current town and another one to which the player's account is already linked.</summary>
/// <remarks>The result is true for the other town, false for the current one, and null if the screen was closed without a choice.</remarks>
public sealed class SocialConflictScreen : UIScreen<bool?>, IScreenSetup<Status.ProfileInfo>
{
    static readonly Lkey Header = "Two towns, one account";
    static readonly Lkey Desc = "This account has a town already. Which one would you like to keep?";
    static readonly Lkey Hint = "An account opens one town only. Look at the levels before you choose.";

    const float Width = 1804, Height = 1080;

    readonly WindowMotion _motion = new();

    readonly SimpleList _profilesList = new() { With = [new Row { Gap = 44, Align = new(.5f, 1) }] };
    readonly Label _desc = Lettering.Sentence("", 32).Localized(Desc).WrappedAt(640), _hint = Lettering.Sentence("", 32).Localized(Hint).WrappedAt(640);
    readonly Bubble _hintRoot;

    public SocialConflictScreen()
    {
        _profilesList.prefab = () => new SocialProfileView(this);
        _hintRoot = new Bubble(_desc, _hint) { TailFrom = new(.94f, 1), TailLength = 26, Rect = { Anchor = Anchor.TopRight, Position = new(0, -136) } };
        HintButton.Clicked = () => _hintRoot.Object.Active = !_hintRoot.Object.Active;
        var towns = new Panel { With = [_motion], Rect = { Size = new(Width, Height) } };
        towns.Add(
            new TitleBoard("", 56, 560).Localized(Header).Around(Width / 2, 66),
            _profilesList.At(0, 146, Width, 890),
            HintButton.At(Width - 72, 30),
            _hintRoot);
        fade = BlurredWorld();
        Children = [fade, new Panel { With = [new WindowFit(Width + 40)], Children = [towns] }];
        // The picture of the world goes behind the dark layer of the popup, so that only the two towns stand out.
        fade.Object.SiblingIndex = 0;
    }

    public RoundButton HintButton { get; } = new(Tone.Sky, "help");

    /// <summary>The cards of both towns. The current one comes first.</summary>
    public IEnumerable<SocialProfileView> Profiles => _profilesList.Elements<SocialProfileView>();

    public Task Setup(Status.ProfileInfo other)
    {
        var current = GetProfileInfo();
        _profilesList.SetData<SocialProfileView.Data>([new(current, other.level, true), new(other, current.level, false)]);
        _hintRoot.Object.Active = false;
        return Task.CompletedTask;
    }

    /// <summary>Does nothing, because the player must choose a town.</summary>
    public override void OutsideClick() { }

    protected override Task PlayOpenAnim()
    {
        _motion.Open();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim() => Task.WhenAll(_motion.Close().Ended, base.PlayCloseAnim());

    static Status.ProfileInfo GetProfileInfo()
    {
        var (status, inventory) = (Status.InstanceReadonly, Inventory.InstanceReadonly);
        return new()
        {
            nickname = status.nickname,
            avatar = status.avatarId,
            lastAuth = status.lastAuth,
            level = inventory.level,
            money = inventory.money,
            cash = inventory.cash
        };
    }
}
