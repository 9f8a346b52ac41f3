namespace Roadmirth.Models.Creatures;

/// Who lives in the towns. From across a street people are told apart by their outline: a skirt, a hat, a load on the back.
static class Townsfolk
{
    public static readonly IReadOnlyDictionary<string, Person.Shape> Shapes = new Dictionary<string, Person.Shape>
    {
        ["slim"] = Person.Slim with { Top = "jacket", Coat = .03f, Carries = "satchel" },
        ["medium"] = Person.Medium with { Top = "stripes", Bare = .26f, Walks = new(Swing: 1.15f) },
        ["stout"] = Person.Stout with { Top = "apron", Walks = new(Swing: .8f, Sway: 1.8f, Leans: -1) },
        ["curly"] = Person.Slim with { Height = 1.71f, Belly = .96f, Head = "curls", ShortSleeves = true, Coat = 0, Skirt = .37f, Walks = new(Sway: 1.9f, Bounce: 1.2f, Leans: 0) },
        ["tall"] = Person.Medium with { Height = 1.86f, Belly = .94f, ShortSleeves = false, Face = "moustache", Top = "jacket", Walks = new(Bounce: .8f, Leans: 0, Hands: "pockets") },
        ["young"] = Person.Slim with { Height = 1.62f, Head = "cap and long hair", ShortSleeves = true, Coat = .02f, Bare = .26f, Carries = "backpack", Walks = new(Bounce: 1.6f) },
        ["bearded"] = Person.Medium with { Height = 1.80f, Belly = 1.16f, Shoulders = 1.10f, Head = "bald", ShortSleeves = false, Face = "beard", Carries = "guitar", Walks = new(Swing: .8f, Sway: 1.4f, Leans: -2) },
        ["small"] = Person.Slim with { Belly = 1.16f, Shoulders = .98f, Hips = 1.14f, Limbs = 1, Head = "bun", Coat = 0, Skirt = .31f, Top = "apron", Walks = new(Bounce: .7f, Leans: 9, Hands: "back") },
        ["scarfed"] = Person.Slim with { Height = 1.65f, Belly = 1.16f, Shoulders = .98f, Hips = 1.14f, Limbs = 1, Head = "headscarf", Coat = .14f, Carries = "satchel" },
        ["summery"] = Person.Slim with { Height = 1.66f, Head = "straw hat", ShortSleeves = true, Coat = 0, Skirt = .36f, Top = "stripes", Walks = new(Swing: 1.3f, Sway: 1.6f, Bounce: 1.5f, Leans: 0) },
        ["father"] = Person.Medium with { Height = 1.82f, Top = "jacket", ShortSleeves = false, Carries = "child" },
        ["farmer"] = Person.Stout with { Height = 1.78f, Belly = 1.2f, Head = "straw hat", Face = "beard", Top = "braces", ShortSleeves = true, Walks = new(Sway: 1.5f, Leans: -3, Hands: "braces") },
    };

    static readonly Person.Shape small = Person.Slim with { Height = 1.22f, Shoulders = 1.06f, Limbs = 1.12f, HeadSize = 1.5f, ShortSleeves = true, Coat = 0, IsChild = true, Walks = new(Swing: 1.4f, Bounce: 1.8f) };
    public static readonly IReadOnlyDictionary<string, Person.Shape> Children = new Dictionary<string, Person.Shape>
    {
        ["boy"] = small with { Head = "cap", Top = "stripes", Bare = .26f },
        ["girl"] = small with { Head = "bun", Skirt = .37f },
    };
}
