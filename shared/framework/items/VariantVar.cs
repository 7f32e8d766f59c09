namespace Corvane;

/// <summary>A value that variants of a record can override.</summary>
public class VariantVar
{
    /// <summary>Whether the variant overrides the value. Only the design tools use this field.</summary>
    public bool @override;
}

/// <inheritdoc cref="VariantVar"/>
public class VariantVar<T> : VariantVar
{
    public T value = default!;
}
