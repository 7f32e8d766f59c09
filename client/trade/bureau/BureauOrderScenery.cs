namespace Corvane.Gui.Trade;

/// <summary>The left side of the <see cref="BureauOrderScreen"/>: the customer, and a plan to which each completed order adds a part.</summary>
sealed class BureauOrderScenery : UIComponent
{
    // Until the first large picture has loaded, this is a smaller one of William, which is always in memory.
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("william"), height: 900);
    readonly NewestLoad _customer = new();

    // The customer's feet are below the edge of the window.
    public BureauOrderScenery() => Children = [_characterImage.On(Anchor.Bottom, x: -738, y: 280), Plan];

    public ShapeImage Plan { get; } = new() { TakesPointers = false, Object = { Angles = new(0, 0, 1.5f) } };

    /// <summary>Adapts the scenery to the width of the screen, in UI units. Narrow screens have a smaller plan and no customer.</summary>
    public void Arrange(float width)
    {
        // The distances from the middle of the plan to the right edge, where it is beside the progress bar, and to the left edge in the narrowest windows.
        const float FromRight = 1140, LeastFromLeft = 330;
        const float RoomForCustomer = 1680, RoomForLargePlan = 1480;
        _characterImage.Object.Active = width > RoomForCustomer;
        Plan.Sized(width < RoomForLargePlan ? 560 : 640, 730).On(Anchor.TopRight, x: MathF.Min(FromRight, width - LeastFromLeft), y: 521);
    }

    /// <summary>Shows the customer of an order, and the plan. Null shows William with an empty sheet, because he is drawing the next plan.</summary>
    public Task Show(ArchitectureBureau.Order? order) =>
        Task.WhenAll(ShowPlan(isEmpty: order == null), ShowCustomer(order?.character ?? GlobalConfigs.Instance.characters.william));

    async Task ShowPlan(bool isEmpty)
    {
        string model = ArchitectureBureau.InstanceReadonly.PlannedDecoration.uiView.guid;
        // The shape draws the model, but can't load it.
        await App.Assets.LoadAsync<Model>(model);
        Plan.Shape = new BlueprintShape(isEmpty ? "" : model, ArchitectureBureau.InstanceReadonly.PlanProgress);
    }

    Task ShowCustomer(CharacterData person) =>
        _customer.Show(this, App.Assets.LoadAsync<Sprite>(person.full.guid), picture => _characterImage.Person = picture);
}
