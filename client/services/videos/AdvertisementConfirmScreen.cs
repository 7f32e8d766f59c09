namespace Corvane.Gui.Services;

/// <summary>Asks whether the player wants to watch a video, and shows the reward for it. The result is true if the player agrees.</summary>
public sealed class AdvertisementConfirmScreen : PopupScreen, IScreenSetup<AdvertisementDataBase>
{
    static readonly Lkey Header = "A short video?", Desc = "Watch it to the end, and this is yours:", Cancel = "No, thanks";

    /// <summary>Ray, who asks the question. <see cref="Setup"/> loads his picture.</summary>
    readonly Figure _ray = new(person: null, 560);
    readonly Label _words = Lettering.Sentence("", 36).WrappedAt(430);
    readonly Image _icon = Icons.Image("video", 170);
    readonly Glyph _arrow = new("next", 56) { Color = Palette.Mocha };
    readonly SimpleList _rewards = new()
    {
        prefab = () => new ItemStackView(118, below: true),
        With = [new Row { Gap = 24, Align = new(.5f), FitsWidth = true }]
    };

    public AdvertisementConfirmScreen() : base(Header, 1060, 640)
    {
        playBtn.Clicked = () => CloseWithResult(true);
        cancelBtn.Clicked = Popup.Closing = () => CloseWithResult(false);
        var well = (WellShape.Butter with { Radius = 34 }).Drawn();
        var offer = new Row { Gap = 40, Align = new(.5f), With = [well], Children = [_icon, _arrow, _rewards] };
        var answers = new Row { Gap = 22, Children = [cancelBtn.Sized(240, 112), playBtn.Sized(278, 112)] };
        Content.Add(
            _ray.In(Anchor.BottomLeft, new(-60, 0, 0, 10)),
            new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }.At(448, 66),
            new Column { Gap = 22, Children = [offer.Sized(540, 194), answers] }.In(Anchor.BottomRight, new(0, 0, 42, 10)));
    }

    public BlockButton playBtn { get; } = new BlockButton(Tone.Leaf, radius: 28) { Icon = "video", FontSize = 44 }.Localized(GlobalKeys.Watch);
    public BlockButton cancelBtn { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38 }.Localized(Cancel);

    public async Task Setup(AdvertisementDataBase data)
    {
        ItemStack[] rewards = [.. (data.GetRewardData()?.Rewards ?? []).Where(stack => stack.exists)];
        // Some videos give no items, but have another effect, such as the early return of a ship. Their description explains it.
        bool hasRewards = rewards.Length > 0;
        _words.Localized(hasRewards ? Desc : data.description.OrDefault(Desc));
        _icon.Show(data.icon.GetSprite());
        _arrow.Object.Active = _rewards.Object.Active = hasRewards;
        _rewards.SetData(rewards);
        _ray.Person = await App.Assets.LoadAsync<Sprite>("rayFigure");
    }
}
