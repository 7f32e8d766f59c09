namespace Corvane.Farm;

/// <summary>The balloons that carry an entity while the player moves it. They lift all its visible parts, such as the animals of a pen.</summary>
sealed class EntityBalloons(PlayerEntityBehaviour entity) : Component
{
    /// <summary>The positions of the balloons, relative to the centre of the entity's upper side, and their colours.</summary>
    static readonly (Vector3 Position, int Color)[] Balloons =
    [
        (new(-.6f, .75f, -.25f), 0xE2574C),
        (new(.1f, 1.3f, .4f), 0xF5B134),
        (new(.65f, .8f, -.4f), 0x4C9BD6)
    ];

    /// <summary>The original positions of the entity's parts, to which they return when the player puts the entity down.</summary>
    readonly Dictionary<SceneObject, Vector3> _positions = [];

    /// <summary>The entity jumps from cell to cell. The lag is how far its parts are still behind it, so that they follow smoothly.</summary>
    Vector3 _lag, _lastPosition = entity.Object.WorldPosition;

    /// <summary>Moves the balloons and the entity's parts towards the entity's position, at a height above the ground. Called in each frame.</summary>
    public void Carry(float height)
    {
        const float catchUpRate = 25;
        var position = entity.Object.WorldPosition;
        _lag = (_lag + (_lastPosition - position)) * MathF.Exp(-catchUpRate * App.Clock.Delta);
        _lastPosition = position;
        var shift = _lag + new Vector3(0, height, 0);
        Object.WorldPosition = position + shift;
        foreach (var part in entity.Object.Children)
        {
            // The marks on the ground, to which the balloons belong, stay there.
            if (part == Object.Parent)
                continue;
            _positions.TryAdd(part, part.Position);
            part.WorldPosition = entity.Object.ToWorld(_positions[part]) + shift;
        }
    }

    /// <summary>Lowers the entity to the ground while the balloons fly away.</summary>
    public void Release()
    {
        const float landingTime = .3f, flightTime = 1.2f, flightHeight = 9;
        var parts = _positions.Where(entry => !entry.Key.IsDestroyed).Select(entry => (Part: entry.Key, From: entry.Key.Position, To: entry.Value)).ToArray();
        void Lower(float progress) => Array.ForEach(parts, entry => entry.Part.Position = Vector3.Lerp(entry.From, entry.To, progress));
        entity.Landing = entity.Animate(0, 1, landingTime, Lower, Ease.OutQuad);
        // If no balloon has loaded yet, this object stays with the marks and is destroyed together with them.
        if (entity.Object.Parent is not { } land || Object.Children.Count == 0)
            return;
        land.AddChild(Object, keepWorldTransform: true);
        var start = Object.Position;
        this.Animate(0, 1, flightTime, progress => Object.Position = start + new Vector3(0, flightHeight * progress, 0), Ease.InQuad)
            .OnEnd(_ => this.DestroyObject());
    }

    protected override void OnCreate() => TieBalloons().Forget();

    async Task TieBalloons()
    {
        float roof = entity.View!.Bounds.Max.Y;
        foreach (var (position, color) in Balloons)
        {
            var balloon = await App.Assets.BuildAsync("balloon", Object);
            if (balloon == null)
                return;
            balloon.Position = position with { Y = roof + position.Y };
            balloon.Scale = new(1.7f);
            balloon.Add(new RenderGroup()).Values.Set("_Color", Color.Hex(color));
            var rope = new LineRenderer { Width = .035f, Colors = Color.White };
            rope.SetPoints([new(0, roof - .15f, 0), balloon.Position + new Vector3(0, .4f, 0)]);
            Object.AddChild(rope);
        }
    }
}
