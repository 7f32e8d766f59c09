namespace Corvane.Gui.Trade;

/// <summary>The left side of the <see cref="BureauOrderScreen"/>: the customer, and a drawing to which each completed order adds a part.</summary>
sealed class BureauOrderScenery : UIComponent
{
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("william"), height: 900);
    readonly ShapeImage _drawing = new() { TakesPointers = false, Object = { Angles = new(0, 0, 1.5f) } };

    public BureauOrderScenery() => Children = [_characterImage, _drawing];

    /// <summary>The centre of the drawing, in screen pixels.</summary>
    public Vector2 DrawingCenter => _drawing.Rect.ScreenAt(.5f, .5f);

    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    /// <summary>Adapts the scenery to the width of the screen, in UI units. In narrow windows, the customer is hidden.</summary>
    public void Arrange(float width)
    {
        _characterImage.Object.Active = width > 1680;
        _characterImage.OnFoot(width / 2 - 738, 1250);
        // In the narrowest windows, the drawing is smaller, so that it fits between the edge of the window and the progress bar.
        _drawing.Sized(width < 1480 ? 560 : 640, 730).On(Anchor.TopRight, MathF.Min(1140, width - 330), 521);
    }

    /// <param name="order">The current order. Null shows William and an empty sheet, because he is drawing the next plans.</param>
    public Task Show(ArchitectureBureau.Order? order) => Task.WhenAll(ShowDrawing(isEmpty: order == null), ShowPerson(order?.character));

    async Task ShowDrawing(bool isEmpty)
    {
        // The end time selects the drawing, so that it stays the same during a series.
        var decors = GameData.All<CitySurpriseDecorSlotData>().ToArray();
        string model = decors[Module.endTime.value % decors.Length].uiView.guid;
        await App.Assets.LoadAsync<Model>(model);
        _drawing.Shape = new BlueprintShape(isEmpty ? "" : model, Module.completed / (float)Math.Max(Module.targetCount, 1));
    }

    async Task ShowPerson(CharacterData? person) =>
        _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person?.full.guid ?? "williamFigure");
}
