namespace Corvane.Gui.Events;

/// <summary>The golden award of a stage, for players with the golden pass.</summary>
public sealed class SeasonPassAwardGoldenView : SeasonPassAwardView
{
    /// <summary>The colours of everything that belongs to the golden pass, on all screens.</summary>
    public static readonly Tone Gold = new(Color.Hex(0xFFE28A), Color.Hex(0xFFF5CB), Color.Hex(0xD99A2B), Tone.Honey.Ink);

    readonly Image _locker = Icons.Image("lock", 62);

    public SeasonPassAwardGoldenView() => this.Add(_locker.On(Anchor.TopRight, 12, 14));

    protected override bool IsGolden => true;

    public override void SetState(AwardItemState state)
    {
        _locker.Object.Active = state == AwardItemState.Locked;
        // Undoes the changes of PlayUnlock, which turns the padlock back itself.
        _locker.Object.Scale = Vector3.One;
        _locker.Color = Color.White;
        base.SetState(state);
    }

    /// <summary>Animates how the padlock swings open and disappears.</summary>
    public Tween PlayUnlock() => _locker.Animate(0, 1, .5f, time =>
    {
        _locker.Object.Angles = new(0, 0, -25 * MathF.Sin(time * MathF.PI));
        _locker.Object.Scale = new(1 + .5f * time);
        _locker.Color = Color.White.Fade(1 - time);
    }, Ease.OutQuad).InRealTime();
}
