using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>Shows what the player has just got. When it closes, all of it flies to the counters.</summary>
/// <remarks>The profile has it already: <c>await ScreenController.Screen&lt;AwardsScreen&gt;().Show(response.rewards).WaitForClose()</c>.</remarks>
public sealed class AwardsScreen : UIScreen,
    IScreenSetup<IList<ItemStack>>,
    IScreenSetup<(ItemStack[] stacks, bool textActive)>,
    IScreenSetup<(ItemStack[] stacks, bool textActive, bool needDrop)>,
    IScreenSetup<(ItemStack[] stacks, LString? header, LString? description)>,
    IScreenSetup<FakeStack>
{
    const int MostInRow = 5;
    const float Gap = 22, Width = 1060, TextHeight = 64, ButtonHeight = 108;

    /// <summary>Of the panel's lower edge, from the middle of the screen.</summary>
    const float Bottom = -420;

    /// <summary>Of the portrait, and of its part behind the panel.</summary>
    const float PersonSize = 560, Hidden = 70;

    static readonly Lkey Header = "Thank you!";
    static readonly Lkey Description = "This is for you.";

    readonly Image _rays = Icons.Image("fx-rays", 2100);
    readonly Image _person = Icons.Image("lily", PersonSize);
    readonly WoodPanel _panel = new(48);
    readonly Ribbon _headerText = new("", Tone.Berry, 60, 560) { Rect = { Anchor = Anchor.Top with { Pivot = new(.5f) }, Position = new(0, -4) } };
    readonly Label _descText = Lettering.Plain("", 30, Palette.Mocha).Centred();
    readonly Grid _places = new() { CellSize = AwardCard.Size, Gap = new(Gap) };
    readonly SimpleList _awardsList;
    Tween? _turn;
    FakeStack? _fakeStack;
    bool _needDrop = true;

    public AwardsScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .35f);
        _rays.Rect.Position = new(0, 120);
        _descText.Rect.Anchor = Anchor.FillTop;
        _descText.Rect.Margins = new(60, 54, 60, 0);
        _descText.Rect.Size = new(-120, TextHeight);
        _awardsList = new() { prefab = () => new AwardCard(), With = [_places] };
        _awardsList.Rect.Anchor = Anchor.Bottom;
        _awardsList.Rect.Position = new(0, ButtonHeight / 2 + 32);
        CollectButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = Close, Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 4), Size = new(400, ButtonHeight) } }.Localized(GlobalKeys.Collect);
        _panel.Content.Add(_descText, _awardsList);
        _panel.Add(_headerText, CollectButton);
        Children = [_rays, _person, _panel];
    }

    public BlockButton CollectButton { get; }

    /// <summary>Awards of a request, under the usual words.</summary>
    public Task Setup(IList<ItemStack> stacks) => Setup(stacks, textActive: true, needDrop: true);

    public Task Setup((ItemStack[] stacks, bool textActive) data) => Setup(data.stacks, data.textActive, needDrop: true);

    public Task Setup((ItemStack[] stacks, bool textActive, bool needDrop) data) => Setup(data.stacks, data.textActive, data.needDrop);

    /// <summary>With words of its own. Null leaves the usual ones.</summary>
    public Task Setup((ItemStack[] stacks, LString? header, LString? description) data)
    {
        Show(data.stacks, data.header ?? Header, data.description ?? Description);
        return Task.CompletedTask;
    }

    /// <summary>Awards that the counters leave out until the screen closes.</summary>
    public Task Setup(FakeStack data)
    {
        _fakeStack = data;
        return Setup(data.items, textActive: true, needDrop: true);
    }

    protected internal override async Task OnClose()
    {
        _fakeStack?.Dispose();
        _fakeStack = null;
        if (_needDrop)
            foreach (var card in _awardsList.Elements<AwardCard>())
                DropSystem.DropFrom(card.Rect, [card.Data]);
        await base.OnClose();
        _turn?.Kill();
    }

    protected override void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        else
            base.OnPlaySound(sound);
    }

    protected override Task PlayOpenAnim()
    {
        _turn = this.Animate(0, 360, 40, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        _person.Animate(-300, 0, .4f, y => _person.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _panel.Animate(.85f, 1, .3f, size => _panel.Object.Scale = new(size), Ease.OutBack).InRealTime();
        return base.PlayOpenAnim();
    }

    Task Setup(IList<ItemStack> stacks, bool textActive, bool needDrop)
    {
        _needDrop = needDrop;
        Show(stacks, textActive ? Header : null, textActive ? Description : null);
        return Task.CompletedTask;
    }

    /// <summary>Without words the panel is lower.</summary>
    void Show(IList<ItemStack> stacks, LString? header, LString? description)
    {
        _headerText.Object.Active = _descText.Object.Active = header != null;
        _headerText.Localized(header);
        _descText.Localized(description);
        _awardsList.SetData(stacks);

        int rows = Math.Max(1, (stacks.Count + MostInRow - 1) / MostInRow), columns = (stacks.Count + rows - 1) / rows;
        _places.Columns = Math.Max(1, columns);
        var size = new Vector2(columns, rows) * (AwardCard.Size + new Vector2(Gap)) - new Vector2(Gap);
        _awardsList.Rect.Size = size;
        float height = size.Y + (header != null ? 54 + TextHeight : 40) + ButtonHeight / 2 + 64;
        _panel.Rect.Size = new(MathF.Max(Width, size.X + 100), height);
        float top = Bottom + height;
        _panel.Rect.Position = new(0, top - height / 2);
        // Whoever thanks looks over the panel, whose edge hides where the portrait ends.
        float person = MathF.Min(PersonSize, 540 - top + Hidden);
        _person.Rect.Size = new(person);
        _person.Rect.Position = new(0, top - Hidden + person / 2);
    }
}
