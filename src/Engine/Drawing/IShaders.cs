namespace Roadmirth.Engine;

/// A program for the graphics card that comes in variants, each made when it is first needed, which takes a moment.
public readonly record struct ShaderVariant(int Shader, int Pass, string[] Keywords);

/// What whoever draws can make ahead, while a loading screen is up.
public interface IShaders
{
    /// All that could be used now, by number and name.
    IEnumerable<(int Id, string Name)> Loaded { get; }
    bool Has(in ShaderVariant variant);
    void Make(in ShaderVariant variant);
}
