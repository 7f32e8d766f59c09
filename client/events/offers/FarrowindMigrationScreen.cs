/*
 * Shows a gift code from the global configuration, with buttons to copy it, explain it and follow
 * the link to the other game. Setup runs for an opening and stores its trigger, clears the click
 * flag and fills in the code. The link button sets that flag, and OnClose reports it together with
 * the trigger, so one analytics event describes the whole visit.
 */
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>Advertises another game, with a code that gives the player a gift there.</summary>
public sealed class FarrowindMigrationScreen : PopupScreen, IScreenSetup<FarrowindMigrationScreen.Data>
{
    static readonly Lkey Header = "Another River";
    static readonly Lkey Desc = "Farrowind lies upstream. Whoever brings this code is welcomed with gifts.";
    static readonly Lkey Copied = "Copied";
    static readonly Lkey ToStore = "Have a look";
    static readonly Lkey Tip = "Type the code in the settings of the other game.";

    readonly Label _promoCodeText = Lettering.Plain("", 54);
    readonly MessageTooltip _tooltip = new();
    /// <summary>
    /// Lets OnClose read a trigger even before Setup has replaced this value.
    /// </summary>
    Data _data = new(TriggerType.MigrationPromo);

    /// <summary>Whether the player has followed the link to the other game.</summary>
    bool _isClickedNext;

    public FarrowindMigrationScreen() : base(Header, 1000, 640)
    {
        AppStoreButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = OnClickAppStoreButton }.Localized(ToStore);
        CopyPromoCodeButton = new(Tone.Milk, "copy", 36) { Clicked = OnClickCopyPromoCodeButton };
        Content.Add(new Column
        {
            Gap = 50,
            Align = new(.5f, 1),
            Children =
            [
                Lettering.Plain("", 34).Localized(Desc).Centred().Sized(820, 150),
                CreateCodeBlock(),
                AppStoreButton.Sized(460, 108)
            ]
        }.In(Anchor.Fill, new(0, 70, 0, 0)));
        Children = [_tooltip];
    }

    /// <summary>The reasons why the screen can open.</summary>
    public enum TriggerType
    {
        EndExpedition = 0,
        FinishQuest = 1,
        MigrationPromo = 2,
    }

    public sealed record Data(TriggerType triggerType, string analyticsJson = "");

    public BlockButton AppStoreButton { get; }

    public RoundButton CopyPromoCodeButton { get; }

    /// <summary>Opens the screen and waits until it has closed. Nothing else opens automatically during that time.</summary>
    public static async Task ShowPromo(TriggerType triggerType, string analyticsJson)
    {
        // Both locks are held until the awaited close completes, and are released even if showing
        // the screen throws.
        using (AutoScreenSystem.Lock())
        using (TutorialSystem.Lock())
            await ScreenController.Screen<FarrowindMigrationScreen>().Show(new Data(triggerType, analyticsJson)).WaitForClose();
    }

    public Task Setup(Data data)
    {
        _data = data;
        // Needed if an instance is shown again: a click from the earlier opening would otherwise
        // be reported for this one.
        _isClickedNext = false;
        _promoCodeText.Text = GlobalConfigs.Instance.farrowindPromoCode;
        return Task.CompletedTask;
    }

    protected internal override Task OnClose()
    {
        // The trigger is sent as its member name, such as "FinishQuest", so renaming a member of
        // the enum changes the reported value.
        AnalyticsEvent.ExpeditionPromoFarrowind($"{_data.triggerType}", _isClickedNext, _data.analyticsJson).ClientTrack();
        return base.OnClose();
    }

    /// <summary>Creates the code with the button that copies it. The help button is to the right of both.</summary>
    Panel CreateCodeBlock()
    {
        var help = new RoundButton(Tone.Sky, "help", 32);
        // Assigned after construction because the handler needs the button's own Rect to place the
        // tooltip.
        help.Clicked = () => _tooltip.Show(help.Rect, Tip);
        var code = new Panel { With = [new WellShape(Palette.Butter, Palette.Biscuit, 24).Drawn()], Children = [_promoCodeText] };
        // The code takes 560 of the 656 units, leaving 96 for the copy button.
        return new Panel
        {
            Children = [code.Sized(560, 110).In(Anchor.Left), CopyPromoCodeButton.In(Anchor.Right), help.On(Anchor.Right, -66)]
        }.Sized(656, 110);
    }

    void OnClickAppStoreButton()
    {
        // Must be set before Close, because OnClose reads it for the report.
        _isClickedNext = true;
        Close();
        App.Platform.OpenLink(GlobalConfigs.Instance.farrowindAppPromoURL);
    }

    void OnClickCopyPromoCodeButton()
    {
        App.Platform.Clipboard = _promoCodeText.Text;
        _tooltip.Show(CopyPromoCodeButton.Rect, Copied);
    }
}
