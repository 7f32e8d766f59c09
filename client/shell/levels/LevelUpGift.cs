using Corvane.Kit;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The gift for a new level: a chest until it is unwrapped.</summary>
sealed class LevelUpGift : UIComponent
{
    const int MostShown = 3;

    readonly Image _chest = Icons.Image("chapter8Chest", 150);
    readonly Row _things = new() { Gap = 22, Align = new(.5f) };
    ItemStack[] _stacks = [];
    FakeStack? _held;

    public LevelUpGift(LString title)
    {
        var name = Lettering.Plain("", 27, Palette.Mocha).Localized(title);
        name.Rect.Anchor = Anchor.Top;
        name.Rect.Position = new(0, -10);
        _things.Rect.Anchor = Anchor.Fill;
        _things.Rect.Margins = new(10, 40, 10, 8);
        _chest.Rect.Position = new(0, -16);
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }];
        Children = [name, _things, _chest];
    }

    public bool IsEmpty => _stacks.Length == 0;

    public void SetData(ItemStack[] stacks)
    {
        _stacks = stacks;
        _things.Object.DestroyChildren();
        foreach (var stack in stacks.Take(MostShown))
            _things.Object.AddChild(new ItemStackView(96, below: true) { Object = { Active = false } }).SetData(stack);
        _chest.Object.Active = true;
        Object.Active = !IsEmpty;
        Rect.Size = new(Math.Clamp(stacks.Length, 1, MostShown) * 122 + 52, 202);
    }

    /// <summary>The counters leave it out until it is given.</summary>
    public void Hold()
    {
        _held?.Dispose();
        _held = new FakeStack(_stacks).Fly();
    }

    /// <summary>Ends when everything can be seen.</summary>
    public async Task Open()
    {
        SoundConfig.C.dropItem.PlayOnceInUI();
        await _chest.Object.ScaleTo(1.25f, .12f, Ease.OutQuad).InRealTime().Ended;
        _chest.Object.Active = false;
        _chest.Object.Scale = Vector3.One;
        foreach (var thing in _things.Object.Children)
        {
            thing.Active = true;
            thing.Scale = Vector3.Zero;
            thing.ScaleTo(1, .35f, Ease.OutBack).InRealTime();
        }
        await Wait.RealSeconds(.2f);
    }

    /// <summary>All of it flies to the counters, from where it lies.</summary>
    public void Drop()
    {
        var world = WorldController.Instance!;
        DropSystem.Drop(_stacks, FieldSpace.ToWorld(world.ScreenToFieldPos(Rect.ScreenAt(.5f, .5f))), waitDelay: .4f);
        _held?.Dispose();
        _held = null;
    }
}
