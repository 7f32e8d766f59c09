using Corvane.Services;

namespace Corvane.Gui.Shell;

/// <summary>Tells a new player which data the game stores. The first tutorial continues when the player has agreed.</summary>
public sealed class GDPRScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Welcome = "Before we begin";
    static readonly Lkey Message = "The game saves your town and how you play, so that it's all there when you come back.";

    /// <summary>Replaces <see cref="Message"/> if the game has terms of use.</summary>
    static readonly Lkey MessageAndTerms =
        "The game saves your town and how you play, so that it's all there when you come back. By playing you agree to our terms.";
    static readonly Lkey Policy = "Privacy";
    static readonly Lkey Rules = "Terms";
    static readonly Lkey Agree = "Agree and play";

    readonly Figure meylin = new(App.Assets.Get<Sprite>("meylin"), 980);
    readonly BlockButton policyButton = CreateLink(Policy, GlobalConfigs.Instance.policyURL);
    readonly BlockButton rulesButton = CreateLink(Rules, GlobalConfigs.Instance.rulesURL);
    readonly BlockButton applyButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 38 }.Localized(Agree).Sized(height: 100);

    public GDPRScreen()
    {
        policyButton.Clicked = OnClickPolicy;
        rulesButton.Clicked = OnClickRules;
        applyButton.Clicked = Close;
        bool hasLinks = policyButton.Object.Active || rulesButton.Object.Active;
        var links = new Row { Gap = 30, Align = new(.5f), Children = [policyButton, rulesButton], Object = { Active = hasLinks } };
        var text = Lettering.Sentence("", 32).Localized(rulesButton.Object.Active ? MessageAndTerms : Message);
        text.Align = new(.5f, 1);
        var popup = new Popup("", 800, hasLinks ? 560 : 450) { Rect = { Position = new(230, 0) } };
        popup.Board.Localized(Welcome);
        // Meylin stands to the left of the popup. The lower edge of the window cuts her off.
        popup.Add(meylin.On(Anchor.Center, -680, -370));
        var content = new Column { Gap = 34, Stretches = true, Align = new(.5f), Padding = new(41, 70, 41, 34), Children = [text, links, applyButton] };
        popup.Content.Add(content.In(Anchor.Fill));
        Children = [popup];
    }

    public async Task Setup() => meylin.Person = await App.Assets.LoadAsync<Sprite>("meylinFigure");

    /// <summary>Does nothing, because the player must click the button to agree.</summary>
    public override void OutsideClick() { }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.GdprOpen, LocationType.Main).ClientTrack();

    protected internal override Task OnClose()
    {
        AnalyticsEvent.Create(DetailType.GdprClose, LocationType.Main).ClientTrack();
        return base.OnClose();
    }

    /// <summary>Creates a button for a web page. It is hidden if the game's settings don't contain the page's address.</summary>
    static BlockButton CreateLink(Lkey text, string url) =>
        new BlockButton(Tone.Milk, radius: 24) { FontSize = 30, Object = { Active = url != "" } }.Localized(text).Sized(330, 76);

    static void OnClickPolicy() => App.Platform.OpenLink(GlobalConfigs.Instance.policyURL);

    static void OnClickRules() => App.Platform.OpenLink(GlobalConfigs.Instance.rulesURL);
}
