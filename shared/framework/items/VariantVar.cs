namespace Corvane;

/// <summary>A value that the variants of an item may override.</summary>
public class VariantVar
{
    /// <summary>Only the design tools read it.</summary>
    public bool @override;
}

/// <inheritdoc cref="VariantVar"/>
public class VariantVar<T> : VariantVar
{
    public T value = default!;
}
