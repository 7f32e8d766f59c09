using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Services;

/// <summary>Shows a picture of the player's farm for a few seconds, in place of a video. The result is true if the player has watched it to the end.</summary>
public sealed class NewsreelScreen : UIScreen<bool>, IScreenSetup<AdvertisementDataBase>
{
    const float Seconds = 5, Width = 1240, Height = 760, RingRadius = 92;

    /// <summary>The height of the land in the picture, in world units.</summary>
    const float Land = 8;

    readonly LandPhoto _photo = new(new(860, 484), 8);
    readonly Ring _ring = new(Tone.Leaf, RingRadius);
    readonly Image _icon = Icons.Image("video", 124);
    readonly Label _amount = Lettering.Outlined("", 46);
    Tween? _film;

    public NewsreelScreen()
    {
        var board = new Board { Closing = Close };
        foreach (var (x, y, turn, color) in ((float, float, float, int)[])
            [(150, 170, 6, 0xBFE0F5), (1090, 190, -7, 0xCFE6A8), (160, 560, -5, 0xF6C9D2), (1100, 570, 5, 0xFFE48F)])
            board.Add(Note(Color.Hex(color), turn).Around(x, y, 230, 270));
        var sheet = Shape(new NewspaperShape());
        sheet.Add(_photo.At(40, 40));
        sheet.Object.Angles = new(0, 0, .8f);
        _ring.Add(_icon.Around(RingRadius, RingRadius - 8), _amount.Around(RingRadius, RingRadius + 40));
        board.Add(
            sheet.Around(Width / 2, Height / 2 - 8, 940, 566),
            Badge.Sign("star", Tone.Berry, 18).Around(200, 106), Badge.Sign("star", Tone.Berry, 18).Around(1040, 106),
            _ring.Around(1040, 606),
            CloseButton.Around(Width - 12, 22));
        CloseButton.Clicked = board.Closing;
        Children = [board];
    }

    public RoundButton CloseButton { get; } = RoundButton.Close(() => { });

    /// <summary>Prepares the picture and shows the reward.</summary>
    /// <param name="data">The video offer.</param>
    public Task Setup(AdvertisementDataBase data)
    {
        var reward = data.GetRewardData()?.Rewards.FirstOrDefault() ?? ItemStack.None;
        _icon.Show(reward.exists ? reward.GetIconSprite() : data.icon.GetSprite());
        _amount.Text = reward.amount > 1 ? $"{reward.amount}" : "";
        Show(0);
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
            _film = this.Animate(0, 1, Seconds, Show, Ease.Linear).InRealTime().OnEnd(isWhole =>
            {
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

    void Show(float progress)
    {
        _ring.Value = progress;
        _photo.PanProgress = progress;
    }

    /// <summary>Creates a decoration of the screen: a sheet of paper with lines.</summary>
    static Panel Note(Color color, float turn)
    {
        var note = Shape(new PlateShape(color, 6) { HasShadow = true });
        note.Add(Shape(new LinesShape(Palette.Cocoa.Fade(.25f), 24)).At(24, 30, 180, 200));
        note.Object.Angles = new(0, 0, turn);
        return note;
    }

    static Panel Shape(DrawnShape shape) => new() { With = [new ShapeImage { Shape = shape, TakesPointers = false }] };

    sealed class Board : UIComponent, IWindow
    {
        readonly WindowMotion _motion = new();

        public Board()
        {
            Rect.Size = new(Width, Height);
            With = [_motion, new ShapeImage { Shape = new BlockShape(Palette.Sign, 30, 16, 7) }];
            this.Add(Shape(new WellShape(Color.Hex(0xD9A66C), Color.Hex(0x8A5A32), 18, 10)).At(26, 26, Width - 52, Height - 72));
        }

        public Action? Closing { get; init; }

        public Tween Open() => _motion.Open();

        public Tween Close() => _motion.Close();
    }
}
