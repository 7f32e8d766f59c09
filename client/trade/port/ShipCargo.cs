using Corvane.Gui;

namespace Corvane.Trade;

/// <summary>The cargo on the deck of a ship: a crate for each required item, which is closed when it is full, or pallets with the awards.</summary>
public sealed class ShipCargo : Component
{
    /// <summary>The positions of the cargo, in the space of the ship's model. The most visible ones, in front of the mast, come first.</summary>
    /// <remarks>Orders have at most five crates (<see cref="CargoportConfig.slotCountWeights"/>). Further ones wouldn't be shown.</remarks>
    static readonly Vector3[] Positions = [new(-.17f, .33f, -.42f), new(.17f, .33f, -.42f), new(0, .33f, -.76f), new(.2f, .33f, .2f), new(-.2f, .33f, .2f)];

    readonly CargoSlot[] _slots;

    public ShipCargo(Models models) => Children = [.. (_slots = Array.ConvertAll(Positions, at => new CargoSlot(at, models))).Select(slot => slot.Root)];

    /// <summary>The models of one cargo place: pallet, open crate and closed crate.</summary>
    public readonly record struct Models(Model Pallet, Model Container, Model Shut);

    public static async Task<Models> LoadModels() =>
        new(
            await App.Assets.LoadAsync<Model>("deckPallet"),
            await App.Assets.LoadAsync<Model>("deckCrate"),
            await App.Assets.LoadAsync<Model>("deckCrateShut"));

    public void Show(CargoportShip? ship)
    {
        bool hasReturned = ship is { IsFinish: true };
        var cargo = ship == null ? [] : hasReturned ? ship.award : ship.required;
        foreach (var slot in _slots)
            slot.HideAll();
        foreach (var (slot, item) in _slots.Zip(cargo))
            if (hasReturned)
                slot.ShowAward(item);
            else
                slot.ShowRequired(item);
    }

    sealed class CargoSlot
    {
        const float IconSize = .34f;

        readonly SceneObject _pallet, _container, _shut;
        readonly SpriteRenderer _item = new() { Object = { Position = new(0, .1f, 0) } };

        public CargoSlot(Vector3 at, Models models)
        {
            (_pallet, _container, _shut) = (models.Pallet.Build(), models.Container.Build(), models.Shut.Build());
            Root = new("place") { Position = at, Children = [_pallet, _container, _shut, _item] };
        }

        public SceneObject Root { get; }

        public void HideAll() => _pallet.Active = _container.Active = _shut.Active = _item.Object.Active = false;

        public void ShowRequired(CargoportItem good) => (good.done ? _shut : _container).Active = true;

        /// <summary>Shows an award on a pallet, or only the pallet if the award has been unloaded.</summary>
        public void ShowAward(CargoportItem good)
        {
            _pallet.Active = true;
            if (good.done || good.item.GetIconSprite() is not { } icon)
                return;
            _item.Object.Active = true;
            _item.Sprite = icon;
            _item.Object.Scale = new(IconSize * icon.PixelsPerUnit / icon.Pixels.Height);
            if (Cameras.Instance is { } cameras)
                _item.Object.WorldRotation = cameras.TerrainCamera.Object.WorldRotation;
        }
    }
}
