namespace Corvane.Gui.Services;

/// <summary>Lets the player choose between the current town and another one to which the player's account is already linked.</summary>
/// <remarks>The result is true for the other town, false for the current one, and null if the game closes all screens before the choice.</remarks>
public sealed class SocialConflictScreen : UIScreen<bool?>, IScreenSetup<Status.ProfileInfo>
{
    static readonly Lkey Header = "Two towns, one account";
    static readonly Lkey Desc = "This account has a town already. Which one would you like to keep?";
    static readonly Lkey Hint = "An account opens one town only. Look at the levels before you choose.";

    /// <summary>The space between the two cards, and the size of everything together, in UI units. In narrow windows, it shrinks.</summary>
    const float Gap = 44, Width = 2 * SocialProfileView.Width + Gap, Height = 1080;

    readonly WindowMotion _motion = new();
    readonly SimpleList _profilesList = new() { With = [new Row { Gap = Gap }] };
    readonly Bubble _hintRoot = new(CreateText(Desc), CreateText(Hint)) { TailFrom = new(.94f, 1), TailLength = 26 };

    public SocialConflictScreen()
    {
        _profilesList.prefab = () => new SocialProfileView(this);
        HintButton.Clicked = () => _hintRoot.Object.Active = !_hintRoot.Object.Active;
        var towns = new Panel { With = [_motion] }.Sized(Width, Height);
        towns.Add(
            new TitleBoard("", 56, 560).Localized(Header).On(Anchor.Top, y: 66),
            _profilesList.Sized(Width, SocialProfileView.Height).In(Anchor.Top, new(0, 146, 0, 0)),
            HintButton.In(Anchor.TopRight, new(0, 30, 0, 0)),
            _hintRoot.In(Anchor.TopRight, new(0, 136, 0, 0)));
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
        _profilesList.SetData<SocialProfileView.Data>(
            [new(current, otherLevel: other.level, current: true), new(other, otherLevel: current.level, current: false)]);
        _hintRoot.Object.Active = false;
        return Task.CompletedTask;
    }

    /// <summary>Closes the screen with the player's choice. Called by the town's card when the player has confirmed it.</summary>
    public void Choose(SocialProfileView.Data town) => CloseWithResult(!town.current);

    /// <summary>Does nothing, because the player must choose a town.</summary>
    public override void OutsideClick() { }

    protected override Task PlayOpenAnim()
    {
        _motion.Open();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim() => Task.WhenAll(_motion.Close().Ended, base.PlayCloseAnim());

    static Label CreateText(Lkey text) => Lettering.Sentence("", 32).Localized(text).WrappedAt(640);

    /// <summary>Describes the current town in the same form in which the server describes the other one.</summary>
    static Status.ProfileInfo GetProfileInfo() => new()
    {
        nickname = Status.InstanceReadonly.nickname,
        avatar = Status.InstanceReadonly.avatarId,
        lastAuth = Status.InstanceReadonly.lastAuth,
        level = Inventory.InstanceReadonly.level,
        money = Inventory.InstanceReadonly.money,
        cash = Inventory.InstanceReadonly.cash,
    };
}
