using System.Globalization;

namespace Corvane;

/// <summary>
/// Gives the thread the invariant culture until disposed. In some languages, such as Persian, the BSON library
/// can't read "-5" in JSON.
/// </summary>
readonly struct InvariantCultureScope : IDisposable
{
    readonly CultureInfo _previous = CultureInfo.CurrentCulture;

    public InvariantCultureScope() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    public void Dispose() => CultureInfo.CurrentCulture = _previous;
}
