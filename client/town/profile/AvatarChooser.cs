namespace Corvane.Gui.Town;

/// <summary>The avatars on the <see cref="ProfileScreen"/>: those from which the player can choose, and locked ones, which the season awards.</summary>
sealed class AvatarChooser : UIComponent
{
    readonly SimpleList<ProfileScreen.AvatarView, ProfileScreen.AvatarView.Data> _avatars;
    readonly Action<AvatarData> _choose;
    readonly LockedAvatarTooltip _tooltip;

    /// <param name="choose">Called when the player clicks an avatar that isn't locked.</param>
    /// <param name="tooltip">Explains a locked avatar when the player clicks it.</param>
    public AvatarChooser(Action<AvatarData> choose, LockedAvatarTooltip tooltip)
    {
        _choose = choose;
        _tooltip = tooltip;
        var grid = new Grid { CellSize = new(190, 176), Gap = new(8, 12), Columns = 4, Align = new(.5f, 1), Padding = new(20, 26) };
        _avatars = new(() => new(ChooseAvatar)) { container = new Panel { With = [grid] } };
        With = [(WellShape.Butter with { Radius = 30 }).Drawn()];
        Children = [new HorizontalScrollRectEx { Horizontal = false, Content = _avatars.container.Rect }.In(Anchor.Fill, 6)];
    }

    public IEnumerable<ProfileScreen.AvatarView> Avatars => _avatars.Elements;

    public AvatarData Selected { get; private set; } = null!;

    public void Select(AvatarData avatar)
    {
        Selected = avatar;
        foreach (var view in Avatars)
            view.Select(view.data.avatarData == avatar);
    }

    public void Refresh()
    {
        _avatars.SetData(GetAvatarsData());
        Select(Selected);
    }

    /// <summary>Removes the locked avatars if the season is over.</summary>
    public void RemoveMissedAvatars()
    {
        if (!SeasonPass.InstanceReadonly.CanReceiveFinalAwards || Avatars.All(view => view.data.isAvailable))
            return;
        _tooltip.Close();
        Refresh();
    }

    /// <summary>Returns first the avatars that the player can still get in the season, then those that the player has.</summary>
    static IEnumerable<ProfileScreen.AvatarView.Data> GetAvatarsData()
    {
        var season = SeasonPass.InstanceReadonly;
        var newAvatars = Variables.InstanceReadonly.newAvatars;
        var own = Inventory.InstanceReadonly.GetAvailableAvatars().ToArray();
        var awards = season.IsActiveNotCompleted ? season.progress!.GetNotReceivedAwardsByType(StackType.AvatarItem) : [];
        var missing = from award in awards
                      where !own.Contains(award.stack.avatar)
                      orderby award.index, award.isGolden descending
                      select new ProfileScreen.AvatarView.Data(award.stack.avatar, showNewTooltip: false, award);
        return [.. missing, .. own.Select(avatar => new ProfileScreen.AvatarView.Data(avatar, newAvatars.Contains(avatar.itemId)))];
    }

    void ChooseAvatar(ProfileScreen.AvatarView view)
    {
        if (view.data.seasonAward is { } award)
            _tooltip.Show(view.Rect, award);
        else
            _choose(view.data.avatarData);
    }
}
