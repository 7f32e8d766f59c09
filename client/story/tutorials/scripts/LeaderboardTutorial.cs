using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Town;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Introduces the leaderboard of an event with mini-games. The event chooses the character and the texts.</summary>
public static class LeaderboardTutorial
{
    /// <summary>Shows the player's position on the leaderboard, and asks for a name if the player has none.</summary>
    public static async Task Steps(MinigamesMainScreen.Data data, CharacterData character, LString placeText, LString nameText)
    {
        var screen = await MiniGameTutorial.GetMainScreen();
        screen.Tabs.SetActiveTab(screen.RatingTab);
        using var end = new Finally(() =>
        {
            // Opens the tab with the play button again, unless the event is over: then only the leaderboard is left.
            if (!screen.IsDestroyed && data.promo is { IsOpen: true })
                screen.Tabs.SetActiveTab(screen.PlayTab);
        });
        // Lets the player look at the leaderboard first.
        await .5f;
        var player = screen.Leaderboard.PlayerCellView ?? throw new AbortTutorialException("Cannot find personal leaderboard score");
        await TutorialSteps.AnyTap().AddPulsation(player).ShowText(placeText, character, Pivot.topLeft);
        var status = Status.InstanceReadonly;
        bool hasName = status.nickname != Status.DefaultPlayerName.ToLocalizedString(status.langISO);
        if (hasName)
            return;
        await AskForName(character, nameText);
        // Loads the leaderboard again, which now contains the name.
        await data.Preload();
        await screen.Leaderboard.Setup(data);
        // Lets the player see the new name before the other tab opens.
        await 1f;
    }

    static async Task AskForName(CharacterData character, LString text)
    {
        const bool fromHud = true;
        var profile = await ScreenController.Screen<ProfileScreen>().Show(fromHud);
        await TutorialSteps.Condition(() => App.Pointers.IsSelected(profile.NameField) || !profile.opened)
            .AllowUIObject(profile.NameField)
            .ShowText(text, character, Pivot.bottomLeft);
        await TutorialSteps.AllowScreen(profile).AddArrow(profile.ConfirmButton);
    }
}
