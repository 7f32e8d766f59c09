using Corvane.Services;

namespace Corvane.Gui.Shell;

/// <summary>Tells a new player which data the game stores. The first tutorial continues when the player has agreed.</summary>
public sealed class GDPRScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Welcome = "Before we begin";
    static readonly Lkey Message = "The game saves your town and how you play, so that it's all there when you come back.";
    static readonly Lkey MessageAndTerms =
        "The game saves your town and how you play, so that it's all there when you come back. By playing you agree to our terms.";
    static readonly Lkey Policy = "Privacy";
    static readonly Lkey Rules = "Terms";
    static readonly Lkey Agree = "Agree and play";

    readonly Figure _meylin = new(App.Assets.Get<Sprite>("meylin"), 980);
    readonly BlockButton policyButton = new(Tone.Milk, radius: 24) { FontSize = 30, Rect = { Size = new(330, 76) } };
    readonly BlockButton rulesButton = new(Tone.Milk, radius: 24) { FontSize = 30, Rect = { Size = new(330, 76) } };
    readonly BlockButton applyButton = new(Tone.Leaf, radius: 28) { FontSize = 38, Rect = { Size = new(690, 100) } };

    public GDPRScreen()
    {
        applyButton.Clicked = Close;
        policyButton.Clicked = OnClickPolicy;
        rulesButton.Clicked = OnClickRules;
        var text = Lettering.Sentence("", 32).Localized(GlobalConfigs.Instance.rulesURL == "" ? Message : MessageAndTerms);
        text.Align = new(.5f, 1);
        text.Rect.PreferredWidth = 690;

        policyButton.Object.Active = GlobalConfigs.Instance.policyURL != "";
        rulesButton.Object.Active = GlobalConfigs.Instance.rulesURL != "";
        var pages = new Panel { With = [new Row { Gap = 30 }], Children = [policyButton.Localized(Policy), rulesButton.Localized(Rules)] };
        pages.Object.Active = policyButton.Object.Active || rulesButton.Object.Active;

        float height = pages.Object.Active ? 560 : 450;
        var popup = new Popup("", 800, height) { Rect = { Position = new(230, 0) } };
        popup.Board.Localized(Welcome);
        popup.Add(_meylin.OnFoot(-280, height / 2 + 860));
        var content = new Column { Gap = 34, Align = new(.5f), Padding = new(40, 70, 40, 34), Children = [text, pages, applyButton.Localized(Agree)] };
        popup.Content.Add(content.In(Anchor.Fill));
        Children = [popup];
    }

    public async Task Setup() => _meylin.Person = await App.Assets.LoadAsync<Sprite>("meylinFigure");

    /// <summary>Does nothing, because the player must click the button to agree.</summary>
    public override void OutsideClick() { }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.Create(DetailType.GdprOpen, LocationType.Main).ClientTrack();
        return base.OnOpen();
    }

    protected internal override Task OnClose()
    {
        AnalyticsEvent.Create(DetailType.GdprClose, LocationType.Main).ClientTrack();
        return base.OnClose();
    }

    static void OnClickPolicy() => App.Platform.OpenLink(GlobalConfigs.Instance.policyURL);

    static void OnClickRules() => App.Platform.OpenLink(GlobalConfigs.Instance.rulesURL);
}
