namespace Roadmirth.Models.Creatures;

/// Who lives in the towns. From across a street people are told apart by their outline: a skirt, a hat, a load on the back.
static class Townsfolk
{
    public static readonly IReadOnlyDictionary<string, Person.Shape> Shapes = new Dictionary<string, Person.Shape>
    {
        ["slim"] = Person.Slim with { Top = "jacket", Coat = .03f, Carries = "satchel" },
        ["medium"] = Person.Medium with { Top = "stripes", Bare = .26f },
        ["stout"] = Person.Stout with { Top = "apron" },
        ["curly"] = Person.Slim with { Height = 1.71f, Belly = .96f, Head = "curls", ShortSleeves = true, Coat = 0, Skirt = .37f },
        ["tall"] = Person.Medium with { Height = 1.86f, Belly = .94f, ShortSleeves = false, Face = "moustache", Top = "jacket" },
        ["young"] = Person.Slim with { Height = 1.62f, Head = "cap and long hair", ShortSleeves = true, Coat = .02f, Bare = .26f, Carries = "backpack" },
        ["bearded"] = Person.Medium with { Height = 1.80f, Belly = 1.16f, Shoulders = 1.10f, Head = "bald", ShortSleeves = false, Face = "beard", Carries = "guitar" },
        ["small"] = Person.Slim with { Belly = 1.16f, Shoulders = .98f, Hips = 1.14f, Limbs = 1, Head = "bun", Coat = 0, Skirt = .38f, Top = "apron" },
        ["scarfed"] = Person.Slim with { Height = 1.65f, Belly = 1.16f, Shoulders = .98f, Hips = 1.14f, Limbs = 1, Head = "headscarf", Coat = .14f, Carries = "satchel" },
        ["summery"] = Person.Slim with { Height = 1.66f, Head = "straw hat", ShortSleeves = true, Coat = 0, Skirt = .36f, Top = "stripes" },
        ["father"] = Person.Medium with { Height = 1.82f, Top = "jacket", ShortSleeves = false, Carries = "child" },
        ["farmer"] = Person.Stout with { Height = 1.78f, Belly = 1.2f, Head = "straw hat", Face = "beard", Top = "braces", ShortSleeves = true },
    };

    static readonly Person.Shape small = Person.Slim with { Height = 1.22f, Shoulders = 1.06f, Limbs = 1.12f, HeadSize = 1.5f, ShortSleeves = true, Coat = 0 };
    public static readonly IReadOnlyDictionary<string, Person.Shape> Children = new Dictionary<string, Person.Shape>
    {
        ["boy"] = small with { Head = "cap", Top = "stripes", Bare = .26f },
        ["girl"] = small with { Head = "bun", Skirt = .37f },
    };
}
