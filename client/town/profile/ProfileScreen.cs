using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The player's citizen card: name, avatar, and a switch that hides the avatar in the HUD. Changes are saved when the screen closes.</summary>
public sealed partial class ProfileScreen : UIScreen, IScreenSetup<bool>
{
    const float Width = 1480;

    /// <summary>The left edge of the avatars and of the button below them, in UI units.</summary>
    const float ChooserLeft = 582;

    // Texts of the CitizenCard.
    internal static readonly Lkey Citizen = "Citizen of Corvane";
    internal static readonly Lkey InMainView = "On the main screen";

    static readonly Lkey MyCard = "My card";
    static readonly Lkey Done = "Done";

    readonly Panel _popupContainer;
    readonly CitizenCard _card = new();
    readonly SimpleList<AvatarView, AvatarView.Data> _avatars;
    readonly SkinButton _skinButton = new();
    string _currentName = "";

    public ProfileScreen()
    {
        fade = BlurredWorld();
        _avatars = new(() => new AvatarView(this))
        {
            container = new Panel { With = [new Grid { CellSize = new(190, 176), Gap = new(8, 12), Columns = 4, Align = new(.5f, 1), Padding = new(20, 26) }] }
        };
        ConfirmButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = Close }.Localized(Done);
        var popup = new Popup("", Width, 850) { Closing = Close, Rect = { Position = new(0, -10) } };
        popup.Board.Localized(MyCard);
        popup.Content.Add(
            _card.Sized(500, 680).In(Anchor.TopLeft, new(44, 80, 0, 0)),
            CreateChooser().In(Anchor.Fill, new(ChooserLeft, 68, 40, 152)),
            _skinButton.Sized(252, 84).In(Anchor.BottomLeft, new(ChooserLeft, 0, 0, 32)),
            ConfirmButton.Sized(380, 104).In(Anchor.BottomRight, new(0, 0, 52, 26)));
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

    public AvatarData CurrentAvatar { get; private set; } = null!;

    /// <param name="openFromHUD">True if the player has clicked the avatar in the HUD, false for the city hall.</param>
    public Task Setup(bool openFromHUD)
    {
        MarkAsViewed(openFromHUD);
        // This screen has the button for the city hall's skins, because the city hall has no screen of its own.
        _skinButton.Object.Active = false;
        if (!openFromHUD && GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _skinButton.Setup(hall);
        NameField.text = _currentName = Status.InstanceReadonly.nickname ?? "";
        _card.Level = Inventory.InstanceReadonly.level;
        ShowOnHUD.IsOn = Status.InstanceReadonly.showAvatar;
        _avatars.SetData(GetAvatarsData());
        // The list above still marks the new avatars. They are only new the first time.
        if (Variables.InstanceReadonly.newAvatars.Count > 0)
            new Variables.ViewNewAvatars().Run();
        SelectAvatar(GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId)!);
        return Task.CompletedTask;
    }

    public void SelectAvatar(AvatarData avatar)
    {
        bool isOther = active && avatar != CurrentAvatar;
        CurrentAvatar = avatar;
        foreach (var view in _avatars.Elements)
            view.Select(view.data.avatarData == avatar);
        _card.ShowFace(avatar, isStamped: isOther).Forget();
    }

    /// <summary>Remembers that the player knows this screen, and whether the player has found it in the city hall.</summary>
    static void MarkAsViewed(bool openFromHUD)
    {
        var storage = StorageData.Data;
        if (storage.isViewed && (openFromHUD || storage.isPlayerKnowAboutCityHall))
            return;
        storage.isViewed = true;
        storage.isPlayerKnowAboutCityHall |= !openFromHUD;
        // Updates the signs that lead to this screen. They listen to the module Status.
        Status.InstanceReadonly.NotifyChanges();
    }

    void ChooseAvatar(AvatarView view)
    {
        if (view.data.seasonAward is { } award)
            AvatarTooltip.Show(view.Rect, award);
        else
            SelectAvatar(view.data.avatarData);
    }

    /// <summary>Returns all avatars to choose from: first those that the player can still get in the season, then those that the player has.</summary>
    static IEnumerable<AvatarView.Data> GetAvatarsData()
    {
        var season = SeasonPass.InstanceReadonly;
        var newAvatars = Variables.InstanceReadonly.newAvatars;
        var own = Inventory.InstanceReadonly.GetAvailableAvatars().ToArray();
        var prizes = season.IsActiveNotCompleted ? season.progress!.GetNotReceivedAwardsByType(StackType.AvatarItem) : [];
        return
        [
            .. from award in prizes
               where !own.Contains(award.stack.avatar)
               orderby award.index, award.isGolden descending
               select new AvatarView.Data(award.stack.avatar, showNewTooltip: false, award),
            .. own.Select(avatar => new AvatarView.Data(avatar, newAvatars.Contains(avatar.itemId))),
        ];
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

    protected internal override Task OnClose()
    {
        SendChanges().Forget();
        return base.OnClose();
    }

    protected override void Arrange() => _popupContainer.Object.Scale = new(FitWidth(Width + 40));

    Panel CreateChooser()
    {
        var scroll = new HorizontalScrollRectEx { Horizontal = false, Content = _avatars.container.Rect };
        return new Panel { With = [(WellShape.Butter with { Radius = 30 }).Drawn()], Children = [scroll.In(Anchor.Fill, 6)] };
    }

    async Task SendChanges()
    {
        var status = Status.InstanceReadonly;
        bool isSame = NameField.text == _currentName && ShowOnHUD.IsOn == status.showAvatar && CurrentAvatar.itemId == status.avatarId;
        if (isSame)
            return;
        StorageData.Data.isAvatarHidedFromHUD = !ShowOnHUD.IsOn;
        await new Status.UpdateNickname
        {
            nickname = ObsceneFilter.Filter(NameField.text.Trim(), checkWithoutSpaces: true),
            avatarId = CurrentAvatar.itemId,
            showAvatar = ShowOnHUD.IsOn
        };
    }
}
