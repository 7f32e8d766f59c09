namespace Corvane.Gui.Shell;

/// <summary>Shows rewards that the player has just received. When the screen closes, they fly to the counters.</summary>
/// <remarks>The profile must already contain the rewards: <c>await ScreenController.Screen&lt;AwardsScreen&gt;().Show(response.rewards).WaitForClose()</c>.
/// To choose the character or the texts, pass a <see cref="Gift"/>. The other types of data are short forms of it.</remarks>
public sealed class AwardsScreen : UIScreen, IRewardScreen,
    IScreenSetup<AwardsScreen.Gift>,
    IScreenSetup<IList<ItemStack>>,
    IScreenSetup<FakeStack>,
    IScreenSetup<(ItemStack[] stacks, LString? header, LString? description)>,
    IScreenSetup<(ItemStack[] stacks, bool textActive)>,
    IScreenSetup<(ItemStack[] stacks, bool textActive, bool needDrop)>
{
    /// <summary>The icon of the character who hands over rewards by default. All players have met her.</summary>
    public const string DefaultPerson = "lisa";

    public static readonly Lkey Learned = "One more thing learned, dear. This is for you.";

    static readonly Lkey Header = "Thank you!";
    static readonly Lkey Description = "This is for you.";

    readonly AwardCards _awardsList = new();
    readonly GiftPanel _panel;
    bool _needDrop = true;

    public AwardsScreen()
    {
        _panel = new(DefaultPerson, _awardsList, Close);
        Children = [_panel];
    }

    /// <summary>Rewards, and how the screen presents them. If the header or the description is null, the screen shows its default text.</summary>
    /// <param name="held">The same rewards, if the caller has already called <see cref="FakeStack.Fly"/> for them. Otherwise null.</param>
    /// <param name="needDrop">Whether the rewards fly to the counters when the screen closes. Otherwise, the counters include them immediately.</param>
    public readonly record struct Gift(
        IList<ItemStack> stacks, string person, LString? header = null, FakeStack? held = null, LString? description = null, bool hidesTexts = false,
        bool needDrop = true);

    public BlockButton CollectButton => _panel.Button;

    public Task Setup(Gift data)
    {
        _needDrop = data.needDrop;
        if (_needDrop)
            _awardsList.Hold(data.stacks, data.held);
        else
            _awardsList.Show(data.stacks);
        _panel.Person = data.person;
        // Without a header, the panel hides the description, too.
        _panel.Show(data.hidesTexts ? null : data.header ?? Header, data.description ?? Description);
        return Task.CompletedTask;
    }

    public Task Setup(IList<ItemStack> stacks) => Setup(new Gift(stacks, DefaultPerson));

    /// <summary>Shows rewards for which the caller has already called <see cref="FakeStack.Fly"/>.</summary>
    public Task Setup(FakeStack data) => Setup(new Gift(data.items, DefaultPerson, held: data));

    public Task Setup((ItemStack[] stacks, LString? header, LString? description) data) =>
        Setup(new Gift(data.stacks, DefaultPerson, data.header, description: data.description));

    public Task Setup((ItemStack[] stacks, bool textActive) data) => Setup(new Gift(data.stacks, DefaultPerson, hidesTexts: !data.textActive));

    public Task Setup((ItemStack[] stacks, bool textActive, bool needDrop) data) =>
        Setup(new Gift(data.stacks, DefaultPerson, hidesTexts: !data.textActive, needDrop: data.needDrop));

    protected internal override async Task OnClose()
    {
        if (_needDrop)
            _awardsList.Drop();
        await base.OnClose();
        // If the next setup fails, the screen opens nevertheless, but without the character of these rewards.
        _panel.Person = DefaultPerson;
    }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    /// <summary>Hides the progress bars, because they would cover the rewards.</summary>
    protected override void OnOpening() => ProgressWidgets.Instance?.Hide();
}
