using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>One of the gift boxes from which the player chooses. Shows a possible award until the box closes.</summary>
public sealed class MiniGameAwardView : UIComponent
{
    public const float Size = 320;

    /// <summary>The range of the delay before the box closes, in seconds. It is random, so that the boxes close one after another.</summary>
    static readonly (float Least, float Most) closeOffset = (0, .35f);

    /// <summary>The range of the interval between two shakes of the closed box, in seconds.</summary>
    static readonly (float Least, float Most) timerOffset = (1.2f, 4);

    /// <summary>The picture of the award. It is above the open box, and sinks behind the box when that closes.</summary>
    readonly Image _giftIconArea = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(Size * .6f), Position = new(0, Size * .66f) } };
    readonly Image _box = Icons.Image("giftLarge", Size);
    readonly Button _button = new();
    Tween? _shake;

    public MiniGameAwardView()
    {
        Rect.Size = new(Size);
        With = [_button, new TouchArea()];
        Children = [_giftIconArea, _box];
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>Opens the box and shows a possible award in it. Null shows an empty box.</summary>
    public void SetData(Sprite? picture)
    {
        _shake?.Kill();
        Object.Angles = default;
        _giftIconArea.Show(picture);
        _giftIconArea.Object.Scale = new(1);
        _giftIconArea.Rect.Shift = default;
    }

    /// <summary>Animates how the award sinks into the box.</summary>
    public async Task Close()
    {
        await Wait.RealSeconds(Between(closeOffset));
        if (IsDestroyed)
            return;
        await _giftIconArea.Animate(0, 1, .4f, progress =>
        {
            _giftIconArea.Rect.Shift = new(0, -Size * .7f * progress);
            _giftIconArea.Object.Scale = new(1 - .6f * progress);
        }, Ease.InBack).InRealTime().Ended;
        if (IsDestroyed)
            return;
        _giftIconArea.Show(null);
        DropSystem.GetPunchTween(_box.Object);
    }

    /// <summary>Shakes the closed gift box at random intervals until it is hidden.</summary>
    public async Task Idle()
    {
        while (!IsDestroyed && Object.IsLive)
        {
            await Wait.RealSeconds(Between(timerOffset));
            if (!IsDestroyed && Object.IsLive)
                Shake();
        }
    }

    void Shake()
    {
        _shake?.Kill();
        _shake = this.Refuse();
    }

    static float Between((float Least, float Most) range) => float.Lerp(range.Least, range.Most, Random.Shared.NextSingle());
}
