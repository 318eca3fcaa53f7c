/*
 * Inherits the pass-through methods of Security and, having no state, clones to itself.
 */
namespace Client.Net.Filters;

/// <summary>Changes nothing.</summary>
public sealed class NullSecurity : Security
{
    public override Security Clone() => this;
}
