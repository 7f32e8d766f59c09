using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The player's citizen card: name, avatar, and a switch that hides the avatar in the HUD. Changes are saved when the screen closes.</summary>
/// <remarks>The data is in the module <see cref="Status"/>. The other parts contain the view of an avatar, and the rules for signs that lead here.</remarks>
public sealed partial class ProfileScreen : UIScreen, IScreenSetup<bool>
{
    static readonly Lkey Citizen = "Citizen of Corvane";
    static readonly Lkey InMainView = "On the main screen";
    static readonly Lkey MyCard = "My card";
    static readonly Lkey Done = "Done";

    readonly CitizenCard _card = new(Citizen, InMainView);
    readonly AvatarChooser _chooser;

    /// <summary>Opens the skins of the city hall, which has no screen of its own. Hidden if the player comes from the HUD.</summary>
    readonly SkinButton _skinButton = new();

    /// <summary>The name that the player had when the screen was opened.</summary>
    string _currentName = "";

    public ProfileScreen()
    {
        const float width = 1480, chooserLeft = 582;
        fade = BlurredWorld();
        _chooser = new(SelectAvatar, AvatarTooltip);
        ConfirmButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = Close }.Localized(Done);
        var popup = new Popup("", width, 850) { Closing = Close, Rect = { Position = new(0, -10) } }.Titled(MyCard);
        popup.Content.Add(
            _card.Sized(500, 680).In(Anchor.TopLeft, new(44, 80, 0, 0)),
            _chooser.In(Anchor.Fill, new(chooserLeft, 68, 40, 152)),
            _skinButton.Sized(252, 84).In(Anchor.BottomLeft, new(chooserLeft, 0, 0, 32)),
            ConfirmButton.Sized(380, 104).In(Anchor.BottomRight, new(0, 0, 52, 26)));
        Children = [fade, new ScreenVeil(), new Panel { With = [new WindowFit(width + 40)], Children = [popup] }, AvatarTooltip];
        SubscribeWhenActive(_chooser.RemoveMissedAvatars).To<SeasonPass>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;
    public NameInputField NameField => _card.NameField;
    public Switch ShowOnHUD => _card.ShowOnHUD;
    public BlockButton ConfirmButton { get; }
    public LockedAvatarTooltip AvatarTooltip { get; } = new();
    public IEnumerable<AvatarView> Avatars => _chooser.Avatars;

    /// <summary>The chosen avatar, which is saved when the screen closes.</summary>
    public AvatarData CurrentAvatar => _chooser.Selected;

    /// <param name="openFromHUD">True if the player has clicked the avatar in the HUD, false for the city hall.</param>
    public Task Setup(bool openFromHUD)
    {
        _skinButton.Object.Active = false;
        if (!openFromHUD && GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _skinButton.Setup(hall);
        var status = Status.InstanceReadonly;
        _currentName = status.nickname ?? "";
        NameField.text = _currentName;
        ShowOnHUD.IsOn = status.showAvatar;
        _card.Level = Inventory.InstanceReadonly.level;
        _chooser.Refresh();
        SelectAvatar(GameData.Get<AvatarData>(status.avatarId)!);
        RemoveSigns(openFromHUD);
        return Task.CompletedTask;
    }

    public void SelectAvatar(AvatarData avatar)
    {
        // While the screen opens, it isn't active yet. The saved avatar then appears without animation.
        bool isOther = active && avatar != CurrentAvatar;
        _chooser.Select(avatar);
        _card.ShowFace(avatar, animate: isOther).Forget();
    }

    protected internal override Task OnClose()
    {
        // The game already uses the new values while the server confirms them.
        SaveChanges().Forget();
        return base.OnClose();
    }

    /// <summary>Removes the signs that have led the player here. The new avatars on this screen keep their marks until it opens again.</summary>
    static void RemoveSigns(bool openFromHUD)
    {
        StorageData.Data.MarkAsViewed(openFromHUD);
        if (Variables.InstanceReadonly.newAvatars.Count > 0)
            new Variables.ViewNewAvatars().Run();
    }

    async Task SaveChanges()
    {
        var status = Status.InstanceReadonly;
        bool isSame = NameField.text == _currentName && ShowOnHUD.IsOn == status.showAvatar && CurrentAvatar.itemId == status.avatarId;
        if (isSame)
            return;
        // The city hall may need a sign, because it is the only way to this screen without the avatar in the HUD.
        StorageData.Data.isAvatarHidedFromHUD = !ShowOnHUD.IsOn;
        // Asterisks replace obscene words. If the name is empty, the player gets the default one.
        string? name = ObsceneFilter.Filter(NameField.text.Trim(), checkWithoutSpaces: true);
        await new Status.UpdateNickname { nickname = name, avatarId = CurrentAvatar.itemId, showAvatar = ShowOnHUD.IsOn };
    }
}
