namespace Corvane.Gui.Events;

/// <summary>The large picture of the award that the player has taken. Below it is the award's name or amount or, for an avatar, a sentence.</summary>
public sealed class SeasonPassAwardScreenView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    static readonly Lkey avatarAwardText = new("UI.NewAvatarUnlocked", "A new face for you");

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _text = Lettering.Plain("", 46);

    public SeasonPassAwardScreenView()
    {
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 92).Drawn();
        plate.Add(_icon.Sized(176, 176));
        Children = [plate.Sized(184, 184).On(Anchor.Center, y: 26), _text.In(Anchor.Bottom)];
    }

    /// <summary>Returns whether the award's name is below its picture. True for single decorations and skins.</summary>
    public static bool ShowsName(SeasonPassRewardsTab.AwardItemBaseData data) =>
        data is SeasonPassRewardsTab.AwardStackData { HasCounter: false, award.stackType: not StackType.AvatarItem };

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        bool isAvatar = data is SeasonPassRewardsTab.AwardStackData { award.stackType: StackType.AvatarItem };
        LString nameOrAmount = ShowsName(data) ? data.Name : data.Count;
        _text.Localized(isAvatar ? avatarAwardText : nameOrAmount);
        data.ShowOn(_icon).Forget();
    }
}
