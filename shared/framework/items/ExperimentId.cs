using System.ComponentModel;

namespace Corvane;

/// <summary>Identifies a group of an A/B test.</summary>
[TypeConverter(typeof(ExperimentConverter))]
public enum ExperimentId : ulong
{
    None = 0,
}
