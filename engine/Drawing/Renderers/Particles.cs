namespace Engine;

/// <summary>Emits many small pictures that move away from the object and disappear after a while.</summary>
public sealed class Particles : Renderer, ILateUpdate
{
    readonly Random _random = new();
    Particle[] _particles = [];
    CanvasVertex[] _vertices = [];

    /// <summary>The number of new particles that are due. It also has a fraction, because less than one particle may be due in a frame.</summary>
    float _due;

    struct Particle
    {
        /// <summary>The position and the speed, in world space if <see cref="ParticleLook.InWorldSpace"/> is on, otherwise in the object's own space.</summary>
        public Vector3 Position, Velocity;

        public float Age, Life, Size;

        public Color Color;
    }

    public ParticleLook Look { get; set; } = new();

    /// <summary>Whether new particles keep appearing. If this is switched off, existing particles stay until their time is up.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>The number of particles that exist now.</summary>
    public int Count { get; private set; }

    /// <summary>Emits a number of particles immediately, even if <see cref="Emits"/> is off.</summary>
    public void Emit(int count) => Emit(count, Color.White);

    /// <summary>Emits a number of particles immediately, with their own colour.</summary>
    /// <param name="count">The number of particles.</param>
    /// <param name="color">A colour that is multiplied with the colours in <see cref="Look"/>, only for these particles.</param>
    public void Emit(int count, Color color)
    {
        if (Count + count > _particles.Length)
            Array.Resize(ref _particles, Math.Max(Count + count, 2 * _particles.Length));
        for (int i = 0; i < count; i++)
            _particles[Count++] = CreateParticle() with { Color = color };
        ForgetBounds();
    }

    void ILateUpdate.LateUpdate()
    {
        float seconds = App.Clock.Delta;
        for (int i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            particle.Velocity += Look.Gravity * seconds;
            particle.Position += particle.Velocity * Look.SpeedFactor * seconds;
            // The last particle takes the place of one whose time is up.
            if (particle.Age >= particle.Life)
                particle = _particles[--Count];
        }
        if (Look.Orbit != 0)
            Circle(Look.Orbit * seconds);
        _due = Emits ? _due + Look.PerSecond * seconds : 0;
        int count = (int)_due;
        _due -= count;
        if (count > 0)
            Emit(count);
        // The existing particles have moved, even if there are no new ones.
        ForgetBounds();
    }

    /// <summary>Empty, because the particles may not move together with their object. <see cref="BoundsAt"/> returns their real bounds.</summary>
    public override Bounds Bounds => Bounds.Empty;

    private protected override Bounds BoundsAt(in Matrix4x4 transform)
    {
        var bounds = Bounds.Empty;
        foreach (ref readonly var particle in _particles.AsSpan(0, Count))
        {
            // More than half the size, because the pictures face the camera, so that their corners can point in any direction.
            var half = new Vector3(particle.Size);
            bounds = bounds.Join(new(particle.Position - half, particle.Position + half));
        }
        return Look.InWorldSpace || bounds.IsEmpty ? bounds : bounds.Transform(transform);
    }

    internal override void Collect(DrawQueue queue)
    {
        if (Count == 0 || Look.Sprite?.IsUsable() == false)
            return;
        if (_vertices.Length < Count * 6)
            _vertices = new CanvasVertex[_particles.Length * 6];
        ref readonly var view = ref queue.View;
        ref readonly var toWorld = ref Object.LocalToWorld;
        var uv = Look.Sprite?.UV ?? new(0, 0, 1, 1);
        for (int i = 0; i < Count; i++)
        {
            ref readonly var particle = ref _particles[i];
            float moment = particle.Age / particle.Life, half = particle.Size / 2 * Look.SizeOverLife.At(moment);
            var center = Look.InWorldSpace ? particle.Position : Vector3.Transform(particle.Position, toWorld);
            Vector3 right = view.Right * half, up = view.Up * half;
            uint color = CanvasVertex.Pack(Look.Colors.At(moment) * particle.Color);
            FlatShapes.Quad(_vertices.AsSpan(i * 6, 6),
                new CanvasVertex(center - right - up, uv.Min, color), new CanvasVertex(center - right + up, new(uv.X, uv.Top), color),
                new CanvasVertex(center + right + up, uv.Max, color), new CanvasVertex(center + right - up, new(uv.Right, uv.Y), color));
        }
        queue.AddFlat(this, _vertices.AsSpan(0, Count * 6), Look.Sprite?.Texture, WorldBounds.Center);
    }

    internal override void Leave()
    {
        base.Leave();
        Count = 0;
        _due = 0;
    }

    /// <summary>Turns all particles around the object's vertical axis.</summary>
    /// <param name="angle">The angle in radians.</param>
    void Circle(float angle)
    {
        var (middle, up) = Look.InWorldSpace ? (Object.WorldPosition, Object.Up) : (default, Vector3.UnitY);
        var turn = Quaternion.CreateFromAxisAngle(up, angle);
        foreach (ref var particle in _particles.AsSpan(0, Count))
        {
            particle.Position = middle + Vector3.Transform(particle.Position - middle, turn);
            particle.Velocity = Vector3.Transform(particle.Velocity, turn);
        }
    }

    Particle CreateParticle()
    {
        var particle = new Particle
        {
            Position = new Vector3(Between((-.5f, .5f)), Between((-.5f, .5f)), Between((-.5f, .5f))) * Look.Area,
            Velocity = RandomDirection() * Between(Look.Speed),
            Life = Between(Look.Life),
            Size = Between(Look.Size),
        };
        if (!Look.InWorldSpace)
            return particle;
        // The values above are in the object's own units. On a canvas or below a scaled object, these aren't world units.
        ref readonly var toWorld = ref Object.LocalToWorld;
        particle.Position = Vector3.Transform(particle.Position, toWorld);
        particle.Velocity = Vector3.TransformNormal(particle.Velocity, toWorld);
        var up = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        particle.Size *= up.Length();
        return particle;
    }

    /// <summary>Returns a direction in a cone around the vertical axis. All directions in the cone are about equally likely.</summary>
    Vector3 RandomDirection()
    {
        float lean = MathF.Sqrt(_random.NextSingle()) * Look.Spread * MathF.PI / 180, around = _random.NextSingle() * MathF.Tau;
        return new(MathF.Sin(lean) * MathF.Cos(around), MathF.Cos(lean), MathF.Sin(lean) * MathF.Sin(around));
    }

    float Between((float From, float To) range) => range.From + (range.To - range.From) * _random.NextSingle();
}
