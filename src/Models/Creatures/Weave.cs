namespace Roadmirth.Models.Creatures;

/// What things on people are made of, as their shader knows it. Hair is 0, as fur is.
static class Weave
{
    public const float Bare = -.1f, Plain = -.2f, Dots = -.3f, Checks = -.4f, Flowers = -.5f, Pinstripes = -.6f;
}
