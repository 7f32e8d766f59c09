namespace Corvane.World;

/// <summary>Gives a mesh two numbers for its shader.</summary>
public sealed class SetRainbowVertexMovementOffset : Component
{
    static readonly ShaderValueName _ValueA = "_ValueA", _ValueC = "_ValueC";

    public float ValueA { get; init; }

    public float ValueC { get; init; }

    protected override void OnStart()
    {
        var values = Object.Get<MeshRenderer>()!.Values;
        values.Set(_ValueA, ValueA);
        values.Set(_ValueC, ValueC);
    }
}

/// <summary>Lets balloons of a kind bob out of step.</summary>
public sealed class SetBaloonOffset : Component
{
    static readonly ShaderValueName _Offset = "_Offset";

    protected override void OnStart() => Object.Get<MeshRenderer>()!.Values.Set(_Offset, MathUtils.Random(1));
}

/// <summary>Tells a material when its object was shown, in the seconds that its shader counts.</summary>
public sealed class PassActivationTime : Component
{
    static readonly ShaderValueName ActivationTime = "_ActivationTime";

    public required Material mat { get; init; }

    protected override void OnEnable() => mat.Values.Set(ActivationTime, (float)(App.Clock.Now % 3600));
}
