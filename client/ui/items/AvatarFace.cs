namespace Corvane.Gui;

/// <summary>Shows a player's avatar in a round frame.</summary>
/// <param name="radius">The radius of the frame, in UI units.</param>
public sealed class AvatarFace(float radius) : UIComponent
{
    static readonly Color[] Backs =
        [Color.Hex(0xF9C7D4), Color.Hex(0xF6C15E), Color.Hex(0x8CC3EC), Color.Hex(0xC9A3E4), Color.Hex(0x7CC7BE), Color.Hex(0xBFE08A)];

    readonly NewestLoad _pictures = new();
    AvatarData? _shown;
    Action<Color>? _paintRing;

    /// <summary>The colour of the frame. In the list of avatars, the selected one has a green frame.</summary>
    public Color Ring
    {
        get;
        set
        {
            field = value;
            _paintRing?.Invoke(value);
        }
    } = Palette.White;

    /// <summary>Shows an avatar. Completes when its picture is visible.</summary>
    public Task Show(AvatarData avatar)
    {
        Rect.Size = new(2 * radius);
        if (_shown == avatar)
            return Task.CompletedTask;
        _shown = avatar;
        return _pictures.Show(this, App.Assets.LoadAsync<Sprite>(avatar.GetAvatar().guid), picture =>
        {
            Object.DestroyChildren();
            var back = Backs[Math.Max(0, Array.FindIndex(GlobalConfigs.Instance.defaultAvatars, stack => stack.itemId == avatar.itemId)) % Backs.Length];
            if (avatar.isFaceOnly)
                Object.AddChild(Frame(picture, back));
            else
            {
                var portrait = Object.AddChild(new Portrait(picture, back, radius));
                _paintRing = ring => portrait.Ring = ring;
            }
            _paintRing!(Ring);
        });
    }

    Panel Frame(Sprite picture, Color back)
    {
        var frame = new ShapeImage { TakesPointers = false };
        _paintRing = ring => frame.Shape = new PlateShape(back, radius * .88f) { Rim = (ring, radius * .12f), HasShadow = true };
        return new()
        {
            With = [frame],
            Rect = { Size = new(1.76f * radius) },
            Children = [new Image { Sprite = picture, KeepsAspect = true, TakesPointers = false, Rect = { Size = new(1.84f * radius) } }]
        };
    }
}
