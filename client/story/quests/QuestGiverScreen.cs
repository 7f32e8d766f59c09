namespace Corvane.Gui.Story;

/// <summary>The base of screens on which a character gives a quest: a paper in front of the blurred world, with the character beside it.</summary>
public abstract class QuestGiverScreen : UIScreen
{
    readonly Panel _container;
    readonly NewestLoad _figures = new();
    readonly float _aside;
    Figure? _figure;
    CharacterData? _giver;

    /// <param name="aside">How far the paper with the quest is to the right of the screen's centre, in UI units. This leaves space for the character.</param>
    protected QuestGiverScreen(float aside, Vector2 size)
    {
        _aside = aside;
        fade = BlurredWorld();
        Paper = new("", size.X, size.Y) { Closing = Close, Rect = { Anchor = Anchor.Center } };
        _container = new Panel { Rect = { Anchor = Anchor.Center, Size = size }, Children = [Paper] };
        Children = [fade, new ScreenVeil(), _container];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    protected Popup Paper { get; }

    /// <summary>Scales the screen down in narrow windows.</summary>
    protected override void Arrange()
    {
        float scale = FitWidth(1640);
        _container.Object.Scale = new(scale);
        _container.Rect.Position = new(_aside * scale, -18);
    }

    protected override void OnDestroy() => _figures.Cancel();

    /// <summary>Shows a character at the left edge of the paper with the quest, as soon as the picture has loaded.</summary>
    /// <param name="foot">The position of the character's feet on the paper: to the right and down from its top left corner.</param>
    protected async Task ShowGiver(CharacterData? giver, float height, Vector2 foot, bool isMirrored = false)
    {
        if (giver == _giver && _figure.Alive() != null)
            return;
        _giver = giver;
        Utils.Take(ref _figure).DestroyObject();
        if (giver == null || giver.full.IsNull())
            return;
        await _figures.Show(this, App.Assets.LoadAsync<Sprite>(giver.full.guid), sprite =>
        {
            _figure = new Figure(sprite, height) { IsMirrored = isMirrored }.OnFoot(foot.X, foot.Y);
            // As a child of the paper, the figure also moves with it when the screen opens.
            Paper.Add(_figure);
        });
    }
}
