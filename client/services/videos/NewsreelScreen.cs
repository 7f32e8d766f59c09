using Corvane.World;

namespace Corvane.Gui.Services;

/// <summary>Shows a picture of the player's farm for a few seconds, in place of a video. The result is true if the player has watched it to the end.</summary>
public sealed class NewsreelScreen : UIScreen<bool>, IScreenSetup<AdvertisementDataBase>
{
    const float Seconds = 5, Width = 1240, Height = 760, RingRadius = 92;

    /// <summary>The height of the land in the picture, in world units.</summary>
    const float Land = 8;

    readonly LandPhoto _photo = new(new(860, 484), radius: 8);
    readonly Ring _ring = new(Tone.Leaf, RingRadius);
    readonly Image _icon = Icons.Image("video", 124);
    readonly Label _amount = Lettering.Outlined("", 46);
    Tween? _film;

    public NewsreelScreen()
    {
        CloseButton = RoundButton.Close(Close);
        var board = new Board { Closing = Close };
        board.Add(
            Note(0xBFE0F5, 6).On(Anchor.TopLeft, 150, 170),
            Note(0xCFE6A8, -7).On(Anchor.TopRight, 150, 190),
            Note(0xF6C9D2, -5).On(Anchor.BottomLeft, 160, 200),
            Note(0xFFE48F, 5).On(Anchor.BottomRight, 140, 190));
        var newspaper = Sheet(new NewspaperShape());
        newspaper.Add(_photo.In(Anchor.TopLeft, 40));
        newspaper.Object.Angles = new(0, 0, .8f);
        _ring.Add(_icon.On(Anchor.Center, y: 8), _amount.On(Anchor.Center, y: -40));
        board.Add(
            newspaper.Sized(940, 566).On(Anchor.Center, y: 8),
            Pin().On(Anchor.TopLeft, 200, 106),
            Pin().On(Anchor.TopRight, 200, 106),
            _ring.On(Anchor.BottomRight, 200, 154),
            CloseButton.On(Anchor.TopRight, 12, 22));
        Children = [board];
    }

    public RoundButton CloseButton { get; }

    /// <summary>Prepares the picture and shows the reward.</summary>
    public Task Setup(AdvertisementDataBase data)
    {
        var reward = data.GetRewardData()?.Rewards.FirstOrDefault() ?? ItemStack.None;
        _icon.Show(reward.exists ? reward.GetIconSprite() : data.icon.GetSprite());
        _amount.Text = reward.amount > 1 ? $"{reward.amount}" : "";
        ShowProgress(0);
        if (WorldController.Instance?.CurrentScene is { } scene)
            _photo.Take(scene.PhotoPosition, Land);
        return Task.CompletedTask;
    }

    /// <summary>Does nothing, because the click may have been meant for the button that opened the screen.</summary>
    public override void OutsideClick()
    {
    }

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

    /// <summary>Creates a decoration of the screen: a coloured sheet of paper with lines.</summary>
    static Panel Note(int color, float turn)
    {
        var note = Sheet(new PlateShape(Color.Hex(color), 6) { HasShadow = true }).Sized(230, 270);
        note.Add(new LinesShape(Palette.Cocoa.Fade(.25f), 24).Drawn().Sized(180, 200).In(Anchor.TopLeft, new(24, 30, 0, 0)));
        note.Object.Angles = new(0, 0, turn);
        return note;
    }

    static Panel Sheet(DrawnShape shape) => new() { With = [shape.Drawn()] };

    static UIComponent Pin() => Badge.Sign("star", Tone.Berry, 18);

    sealed class Board : UIComponent, IWindow
    {
        public Board()
        {
            Rect.Size = new(Width, Height);
            With = [new WindowMotion(), new ShapeImage { Shape = new BlockShape(Palette.Sign, 30, 16, 7) }];
            Children = [new WellShape(Color.Hex(0xD9A66C), Color.Hex(0x8A5A32), 18, 10).Drawn().In(Anchor.Fill, new(26, 26, 26, 46))];
        }

        public Action? Closing { get; init; }
    }
}
