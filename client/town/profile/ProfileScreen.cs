using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The player's citizen card: name, avatar, and a switch that hides the avatar in the HUD. Changes are saved when the screen closes.</summary>
/// <remarks>The other parts contain the avatars to choose from, and what the device remembers about the use of this screen.</remarks>
public sealed partial class ProfileScreen : UIScreen, IScreenSetup<bool>
{
    const float Width = 1480;

    static readonly Lkey Citizen = "Citizen of Corvane";
    static readonly Lkey InMainView = "On the main screen";
    static readonly Lkey MyCard = "My card";
    static readonly Lkey Done = "Done";

    readonly Panel _popupContainer;
    readonly CitizenCard _card = new(Citizen, InMainView);
    readonly SimpleList<AvatarView, AvatarView.Data> _avatars;

    /// <summary>Opens the skins of the city hall, which has no screen of its own. Hidden if the player comes from the HUD.</summary>
    readonly SkinButton _skinButton = new();

    /// <summary>The name that the player had when the screen was opened.</summary>
    string _currentName = "";

    public ProfileScreen()
    {
        fade = BlurredWorld();
        _avatars = new(() => new AvatarView(this))
        {
            container = new Panel { With = [new Grid { CellSize = new(190, 176), Gap = new(8, 12), Columns = 4, Align = new(.5f, 1), Padding = new(20, 26) }] }
        };
        ConfirmButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = Close }.Localized(Done);
        var chooser = new Panel
        {
            With = [(WellShape.Butter with { Radius = 30 }).Drawn()],
            Children = [new HorizontalScrollRectEx { Horizontal = false, Content = _avatars.container.Rect }.In(Anchor.Fill, 6)]
        };
        var right = new Panel();
        right.Add(
            chooser.In(Anchor.Fill, new(0, 68, 0, 152)),
            _skinButton.Sized(252, 84).In(Anchor.BottomLeft, new(0, 0, 0, 32)),
            ConfirmButton.Sized(380, 104).In(Anchor.BottomRight, new(0, 0, 12, 26)));
        var popup = new Popup("", Width, 850) { Closing = Close, Rect = { Position = new(0, -10) } }.Titled(MyCard);
        popup.Content.Add(_card.Sized(500, 680).In(Anchor.TopLeft, new(44, 80, 0, 0)), right.In(Anchor.Fill, new(582, 0, 40, 0)));
        _popupContainer = new Panel { Children = [popup] };
        Children = [fade, new ScreenVeil(), _popupContainer, AvatarTooltip];
        SubscribeWhenActive(OnSeasonChanged).To<SeasonPass>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public NameInputField NameField => _card.NameField;

    public Switch ShowOnHUD => _card.ShowOnHUD;

    public BlockButton ConfirmButton { get; }

    public LockedAvatarTooltip AvatarTooltip { get; } = new();

    public IEnumerable<AvatarView> Avatars => _avatars.Elements;

    /// <summary>The chosen avatar, which is saved when the screen closes.</summary>
    public AvatarData CurrentAvatar { get; private set; } = null!;

    /// <param name="openFromHUD">True if the player has clicked the avatar in the HUD, false for the city hall.</param>
    public Task Setup(bool openFromHUD)
    {
        _skinButton.Object.Active = false;
        if (!openFromHUD && GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _skinButton.Setup(hall);
        NameField.text = _currentName = Status.InstanceReadonly.nickname ?? "";
        _card.Level = Inventory.InstanceReadonly.level;
        ShowOnHUD.IsOn = Status.InstanceReadonly.showAvatar;
        _avatars.SetData(GetAvatarsData());
        SelectAvatar(GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId)!);
        // Removes the signs that have led the player here. The list above still marks the new avatars, until the screen opens again.
        StorageData.Data.MarkAsViewed(openFromHUD);
        if (Variables.InstanceReadonly.newAvatars.Count > 0)
            new Variables.ViewNewAvatars().Run();
        return Task.CompletedTask;
    }

    public void SelectAvatar(AvatarData avatar)
    {
        bool isOther = active && avatar != CurrentAvatar;
        CurrentAvatar = avatar;
        foreach (var view in _avatars.Elements)
            view.Select(view.data.avatarData == avatar);
        _card.ShowFace(avatar, animate: isOther).Forget();
    }

    protected internal override Task OnClose()
    {
        SendChanges().Forget();
        return base.OnClose();
    }

    protected override void Arrange() => _popupContainer.Object.Scale = new(FitWidth(Width + 40));

    void ChooseAvatar(AvatarView view)
    {
        if (view.data.seasonAward is { } award)
            AvatarTooltip.Show(view.Rect, award);
        else
            SelectAvatar(view.data.avatarData);
    }

    /// <summary>Removes the season's avatars that the player hasn't received, when the season is over.</summary>
    void OnSeasonChanged()
    {
        if (!SeasonPass.InstanceReadonly.CanReceiveFinalAwards || _avatars.Elements.All(view => view.data.isAvailable))
            return;
        AvatarTooltip.Close();
        _avatars.SetData(GetAvatarsData());
        SelectAvatar(CurrentAvatar);
    }

    async Task SendChanges()
    {
        var status = Status.InstanceReadonly;
        bool isSame = NameField.text == _currentName && ShowOnHUD.IsOn == status.showAvatar && CurrentAvatar.itemId == status.avatarId;
        if (isSame)
            return;
        // Without the avatar in the HUD, the city hall is the only way to this screen. It then has a sign.
        StorageData.Data.isAvatarHidedFromHUD = !ShowOnHUD.IsOn;
        await new Status.UpdateNickname
        {
            nickname = ObsceneFilter.Filter(NameField.text.Trim(), checkWithoutSpaces: true),
            avatarId = CurrentAvatar.itemId,
            showAvatar = ShowOnHUD.IsOn
        };
    }
}
