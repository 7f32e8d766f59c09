/*
 * Offers buttons that open the real account screens with sample values, and a row of skylines for
 * towns of different levels. Create starts the sample game before it makes the page, and Fill then
 * adds the two sections. The screens are looked up only when a button is clicked.
 */
using Corvane.Modules;

namespace Corvane.Gallery;

/// <summary>Shows the windows with which players can open their town on several devices, and the choice between two towns.</summary>
public sealed class AccountsPage : GamePage
{
    [Template("Gallery/Services/Accounts")]
    public static async Task<AccountsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("Windows", Line(
            Open("Spare keys", () => ScreenController.Screen<SettingsSocialScreen>().Show().WaitForClose()),
            Open("Two towns", () => ScreenController.Screen<SocialConflictScreen>()
                .Show(new Status.ProfileInfo { nickname = "Mara", level = 23, money = 24350, cash = 128, lastAuth = GameTime.time })
                .WaitForClose()),
            Open("Stay", () => ScreenController.Screen<SocialConfirmScreen>().Show(new SocialConfirmScreen.Data(staysHere: true, 4, 23)).WaitForClose()),
            Open("Move", () => ScreenController.Screen<SocialConfirmScreen>().Show(new SocialConfirmScreen.Data(staysHere: false, 23, 4)).WaitForClose())));
        Add("Towns of levels 1, 5, 9, 14 and 20, and a deleted one", Line([Town(1), Town(5), Town(9), Town(14), Town(20), Town(20, isGone: true)]));
    }

    /// <summary>
    /// A click handler can't await, so the task of the screen is started and let go.
    /// </summary>
    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(300, 84) } };

    /// <summary>
    /// The last two towns in Fill share level 20 and differ only in the flag, which makes them easy
    /// to compare.
    /// </summary>
    static TownSkyline Town(int level, bool isGone = false)
    {
        var town = new TownSkyline(296, 154);
        town.Show(level, isGone);
        return town;
    }
}
