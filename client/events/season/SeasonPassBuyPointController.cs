using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>Advertises the golden pass on screens where one of its perks would help. Currently, the season's record lists no such screens.</summary>
public sealed class SeasonPassBuyPointController : SeasonPassBaseController
{
    Action? _unfollow;

    public override void Start()
    {
        Finish();
        _unfollow = EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(opened => OnScreenOpen(opened.screen))
            + EventManager.Instance.AddHandler<ScreenController.ScreenClose>(_ => SeasonPassBuyPointPopup.Instance.Hide());
    }

    public override void Finish() => Utils.Take(ref _unfollow)?.Invoke();

    static void OnScreenOpen(UIScreen screen)
    {
        if (SeasonPass.InstanceReadonly?.progress is not { completed: false, HasGoldenPass: false } season)
            return;
        // Most screens have no type of their own. The screen with skins has other buttons that lead to the season.
        if (screen.screenType is ScreenType.Default or ScreenType.Skin)
            return;
        var advertisement = Array.Find(season.data.buyPointsData, data => data.screenType == screen.screenType);
        if (advertisement != null && IsHelpful(advertisement.perkType, season))
            SeasonPassBuyPointPopup.Instance.Show(advertisement, screen);
    }

    /// <summary>Returns whether the golden pass would give the player a perk of this type at once. Always true without a type.</summary>
    static bool IsHelpful(PerkType perk, SeasonPassProgress season)
    {
        if (perk == PerkType.None)
            return true;
        int stage = season.data.awardsData.GetPerkFirstStage(perk);
        return stage >= 0 && stage <= season.lastCompletedStage;
    }
}
