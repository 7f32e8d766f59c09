using Corvane.World;

namespace Corvane.Gui.Services;

/// <summary>Shows a picture of the current map for a few seconds, in place of a video. The result is true if the player has watched it to the end.</summary>
public sealed class NewsreelScreen : UIScreen<bool>, IScreenSetup<AdvertisementDataBase>
{
    /// <summary>How long the picture is shown.</summary>
    const float Seconds = 5;

    /// <summary>The height of the land in the picture, in world units.</summary>
    const float LandHeight = 8;

    readonly LandPhoto _photo = new(new(860, 484), radius: 8);
    readonly Ring _ring = new(Tone.Leaf, radius: 92);
    readonly Image _icon = Icons.Image("video", 124);
    readonly Label _amount = Lettering.Outlined("", 46);
    Tween? _film;

    public NewsreelScreen()
    {
        CloseButton = RoundButton.Close(Close);
        _ring.Add(_icon.On(Anchor.Center, y: 8), _amount.On(Anchor.Center, y: -40));
        var board = new NoticeBoard { Closing = Close };
        board.Add(
            CreateNewspaper().On(Anchor.Center, y: 8),
            CreatePin().On(Anchor.TopLeft, 200, 106),
            CreatePin().On(Anchor.TopRight, 200, 106),
            _ring.On(Anchor.BottomRight, 200, 154),
            CloseButton.On(Anchor.TopRight, 12, 22));
        Children = [board];
    }

    public RoundButton CloseButton { get; }

    /// <summary>Shows the reward and takes the picture.</summary>
    public Task Setup(AdvertisementDataBase data)
    {
        var reward = data.GetRewardData()?.Rewards.FirstOrDefault() ?? ItemStack.None;
        // Videos that give no items, such as the early return of a ship, have an icon of their own.
        _icon.Show(reward.exists ? reward.GetIconSprite() : data.icon.GetSprite());
        _amount.Text = reward.amount > 1 ? $"{reward.amount}" : "";
        ShowProgress(0);
        // While the player travels to another map, there is no scene.
        if (WorldController.Instance?.CurrentScene is { } scene)
            _photo.Take(scene.PhotoPosition, LandHeight);
        return Task.CompletedTask;
    }

    /// <summary>Does nothing, because the click may have been meant for the button that opened the screen.</summary>
    public override void OutsideClick() { }

    protected internal override Task OnActivate(bool push)
    {
        if (push)
            _film = this.Animate(0, 1, Seconds, ShowProgress, Ease.Linear).InRealTime().OnEnd(isWhole =>
            {
                // Otherwise, the player has closed the screen.
                if (isWhole)
                    CloseWithResult(true);
            });
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        if (pop)
            _film?.Kill();
        return base.OnDeactivate(pop);
    }

    void ShowProgress(float progress)
    {
        _ring.Value = progress;
        _photo.PanProgress = progress;
    }

    Panel CreateNewspaper() => new Panel
    {
        With = [new NewspaperShape().Drawn()],
        Object = { Angles = new(0, 0, .8f) },
        Children = [_photo.In(Anchor.TopLeft, 40)]
    }.Sized(940, 566);

    static UIComponent CreatePin() => Badge.Sign("star", Tone.Berry, 18);

    /// <summary>The window of the screen: a board with a coloured note in each corner.</summary>
    sealed class NoticeBoard : UIComponent, IWindow
    {
        public NoticeBoard()
        {
            Rect.Size = new(1240, 760);
            With = [new WindowMotion(), new ShapeImage { Shape = new BlockShape(Palette.Sign, 30, 16, 7) }];
            Children =
            [
                new WellShape(Color.Hex(0xD9A66C), Color.Hex(0x8A5A32), 18, 10).Drawn().In(Anchor.Fill, new(26, 26, 26, 46)),
                CreateNote(0xBFE0F5, 6).On(Anchor.TopLeft, 150, 170),
                CreateNote(0xCFE6A8, -7).On(Anchor.TopRight, 150, 190),
                CreateNote(0xF6C9D2, -5).On(Anchor.BottomLeft, 160, 200),
                CreateNote(0xFFE48F, 5).On(Anchor.BottomRight, 140, 190)
            ];
        }

        public required Action? Closing { get; init; }

        /// <summary>Creates a sheet of paper with lines, turned by an angle in degrees.</summary>
        static Panel CreateNote(int color, float turn) => new Panel
        {
            With = [new PlateShape(Color.Hex(color), 6) { HasShadow = true }.Drawn()],
            Object = { Angles = new(0, 0, turn) },
            Children = [new LinesShape(Palette.Cocoa.Fade(.25f), 24).Drawn().Sized(180, 200).In(Anchor.TopLeft, new(24, 30, 0, 0))]
        }.Sized(230, 270);
    }
}
