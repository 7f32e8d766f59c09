namespace Corvane.Gui;

/// <summary>Shows a player's avatar in a round frame.</summary>
/// <param name="radius">The radius of the frame, in UI units. Hats and hair can extend above the frame by up to 60 % of the radius.</param>
public sealed class AvatarFace(float radius) : UIComponent
{
    static readonly Color[] Backs =
        [Color.Hex(0xF9C7D4), Color.Hex(0xF6C15E), Color.Hex(0x8CC3EC), Color.Hex(0xC9A3E4), Color.Hex(0x7CC7BE), Color.Hex(0xBFE08A)];

    readonly NewestLoad _pictures = new();

    /// <summary>The avatar that was requested last. Its picture may still be loading.</summary>
    AvatarData? _avatar;

    /// <summary>The picture with its frame, or null until the first one has loaded.</summary>
    IRinged? _picture;

    /// <summary>The colour of the frame. In the list of avatars, the selected one has a green frame.</summary>
    public Color Ring
    {
        get;
        set
        {
            field = value;
            _picture?.Ring = value;
        }
    } = Palette.White;

    /// <summary>Shows an avatar. Completes when its picture is visible, or immediately if the same avatar was already requested.</summary>
    public Task Show(AvatarData avatar)
    {
        Rect.Size = new(2 * radius);
        if (_avatar == avatar)
            return Task.CompletedTask;
        _avatar = avatar;
        return _pictures.Show(this, App.Assets.LoadAsync<Sprite>(avatar.GetAvatar().guid), sprite => Replace(avatar, sprite));
    }

    void Replace(AvatarData avatar, Sprite sprite)
    {
        Object.DestroyChildren();
        var back = GetBack(avatar);
        _picture = avatar.isFaceOnly ? Object.AddChild(new FacePlate(sprite, back, radius)) : Object.AddChild(new Portrait(sprite, back, radius));
        _picture.Ring = Ring;
    }

    /// <summary>Returns the colour behind an avatar. The avatars that every player has use the colours in turn. All others have the first one.</summary>
    static Color GetBack(AvatarData avatar)
    {
        int index = Array.FindIndex(GlobalConfigs.Instance.defaultAvatars, stack => stack.itemId == avatar.itemId);
        return Backs[Math.Max(0, index) % Backs.Length];
    }
}
