using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>Shows what the player has just got. When it closes, all of it flies to the counters.</summary>
/// <remarks>The profile has it already: <c>await ScreenController.Screen&lt;AwardsScreen&gt;().Show(response.rewards).WaitForClose()</c>.</remarks>
public sealed class AwardsScreen : UIScreen, IRewardScreen,
    IScreenSetup<IList<ItemStack>>,
    IScreenSetup<(ItemStack[] stacks, bool textActive)>,
    IScreenSetup<(ItemStack[] stacks, bool textActive, bool needDrop)>,
    IScreenSetup<(ItemStack[] stacks, LString? header, LString? description)>,
    IScreenSetup<AwardsScreen.Gift>,
    IScreenSetup<FakeStack>
{
    /// <summary>The first neighbour whom every player knows.</summary>
    public const string Neighbour = "lisa";

    /// <summary>For whoever has been taught something.</summary>
    public static readonly Lkey Learned = "One more thing learned, dear. This is for you.";

    static readonly Lkey Header = "Thank you!";
    static readonly Lkey Description = "This is for you.";

    readonly AwardCards _awardsList = new();
    readonly GiftPanel _panel;
    bool _needDrop = true;

    public AwardsScreen()
    {
        _panel = new(Neighbour, _awardsList, Close);
        Children = [_panel];
    }

    /// <param name="stacks">What is given.</param>
    /// <param name="person">By whom.</param>
    /// <param name="header">Why. None for the usual words.</param>
    /// <param name="held">The same, if counters leave it out already.</param>
    /// <param name="description">More about it. None for the usual words.</param>
    /// <param name="hidesTexts">Whether neither header nor description is shown.</param>
    public readonly record struct Gift(IList<ItemStack> stacks, string person, LString? header = null, FakeStack? held = null, LString? description = null, bool hidesTexts = false);

    public BlockButton CollectButton => _panel.Button;

    /// <summary>Awards of a request, under the usual words.</summary>
    public Task Setup(IList<ItemStack> stacks) => Setup(new Gift(stacks, Neighbour));

    public Task Setup((ItemStack[] stacks, bool textActive) data) => Setup((data.stacks, data.textActive, needDrop: true));

    public Task Setup((ItemStack[] stacks, bool textActive, bool needDrop) data)
    {
        _needDrop = data.needDrop;
        if (_needDrop)
            _awardsList.Hold(data.stacks);
        else
            _awardsList.Show(data.stacks);
        _panel.Show(data.textActive ? Header : null, data.textActive ? Description : null);
        return Task.CompletedTask;
    }

    /// <summary>With words of its own. Null leaves the usual ones.</summary>
    public Task Setup((ItemStack[] stacks, LString? header, LString? description) data) => Setup(new Gift(data.stacks, Neighbour, data.header, description: data.description));

    public Task Setup(Gift data)
    {
        _needDrop = true;
        _awardsList.Hold(data.stacks, data.held);
        _panel.Person = data.person;
        _panel.Show(data.hidesTexts ? null : data.header ?? Header, data.hidesTexts ? null : data.description ?? Description);
        return Task.CompletedTask;
    }

    /// <summary>Awards that the counters leave out until the screen closes.</summary>
    public Task Setup(FakeStack data) => Setup(new Gift(data.items, Neighbour, held: data));

    protected internal override async Task OnClose()
    {
        if (_needDrop)
            _awardsList.Drop();
        await base.OnClose();
        _panel.Close();
        _panel.Person = Neighbour;
    }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    protected override Task PlayOpenAnim()
    {
        // Goals that were just reached would lie over them.
        ProgressWidgets.Instance?.Hide();
        _panel.Open();
        return base.PlayOpenAnim();
    }
}
