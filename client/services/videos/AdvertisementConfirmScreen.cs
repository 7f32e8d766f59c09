namespace Corvane.Gui.Services;

/// <summary>Asks whether the player wants to watch a video, and shows the reward for it. The result is true if the player agrees.</summary>
public sealed class AdvertisementConfirmScreen : PopupScreen, IScreenSetup<AdvertisementDataBase>
{
    const float IconSize = 170;

    static readonly Lkey Header = "A short video?", Desc = "Watch it to the end, and this is yours:", Cancel = "No, thanks";

    readonly Label _words = Lettering.Sentence("", 36).WrappedAt(430);
    readonly Figure _ray = new(null!, 560);
    readonly Image _icon = Icons.Image("video", IconSize);
    readonly Glyph _arrow = new("next", 56) { Color = Palette.Mocha };
    readonly SimpleList _rewards = new()
    {
        prefab = () => new ItemStackView(118, below: true),
        With = [new Row { Gap = 24, Align = new(.5f), FitsWidth = true }]
    };

    public AdvertisementConfirmScreen() : base(Header, 1060, 640)
    {
        var well = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 34 }, TakesPointers = false }, new Row { Gap = 40, Align = new(.5f) }],
            Children = [_icon, _arrow, _rewards]
        };
        playBtn.Clicked = () => CloseWithResult(true);
        cancelBtn.Clicked = Popup.Closing = () => CloseWithResult(false);
        Content.Add(
            _ray.OnFoot(220, 590),
            new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }.At(448, 66),
            well.At(450, 262, 540, 194),
            cancelBtn.At(450, 478, 240, 112),
            playBtn.At(712, 478, 278, 112));
    }

    public BlockButton playBtn { get; } = new BlockButton(Tone.Leaf, radius: 28) { Icon = "video", FontSize = 44 }.Localized(GlobalKeys.Watch);
    public BlockButton cancelBtn { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38 }.Localized(Cancel);

    public async Task Setup(AdvertisementDataBase data)
    {
        ItemStack[] rewards = [.. (data.GetRewardData()?.Rewards ?? []).Where(stack => stack.exists)];
        _icon.Show(data.icon.GetSprite());
        _rewards.SetData(rewards);
        // Videos that give no items have a description of their effect, such as the early return of a ship.
        _words.Localized(rewards.Length > 0 ? Desc : data.description.OrDefault(Desc));
        _arrow.Object.Active = _rewards.Object.Active = rewards.Length > 0;
        _ray.Person = await App.Assets.LoadAsync<Sprite>("rayFigure");
    }
}
