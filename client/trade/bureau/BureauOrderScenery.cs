namespace Corvane.Gui.Trade;

/// <summary>The left side of the <see cref="BureauOrderScreen"/>: the customer, and a plan to which each completed order adds a part.</summary>
sealed class BureauOrderScenery : UIComponent
{
    // Until the first large picture has loaded, this is a smaller one of William, which is always in memory.
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("william"), height: 900);

    // The customer's feet are below the edge of the window.
    public BureauOrderScenery() => Children = [_characterImage.On(Anchor.Bottom, x: -738, y: 280), Plan];

    public ShapeImage Plan { get; } = new() { TakesPointers = false, Object = { Angles = new(0, 0, 1.5f) } };

    /// <summary>Adapts the scenery to the width of the screen, in UI units. Narrow screens have a smaller plan and no customer.</summary>
    public void Arrange(float width)
    {
        _characterImage.Object.Active = width > 1680;
        // The plan is beside the progress bar. In the narrowest windows, it would reach beyond the left edge there, so it is smaller and farther to the right.
        float distanceFromRight = MathF.Min(1140, width - 330);
        Plan.Sized(width < 1480 ? 560 : 640, 730).On(Anchor.TopRight, distanceFromRight, 521);
    }

    /// <summary>Shows the customer of an order, and the plan. Null shows William with an empty sheet, because he is drawing the next plan.</summary>
    public Task Show(ArchitectureBureau.Order? order) =>
        Task.WhenAll(ShowPlan(isEmpty: order == null), ShowCustomer(order?.character ?? GlobalConfigs.Instance.characters.william));

    async Task ShowPlan(bool isEmpty)
    {
        string model = ArchitectureBureau.InstanceReadonly.PlannedDecoration.uiView.guid;
        await App.Assets.LoadAsync<Model>(model);
        Plan.Shape = new BlueprintShape(isEmpty ? "" : model, ArchitectureBureau.InstanceReadonly.PlanProgress);
    }

    async Task ShowCustomer(CharacterData person) => _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person.full.guid);
}
