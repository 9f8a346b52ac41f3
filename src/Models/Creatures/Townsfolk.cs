namespace Roadmirth.Models.Creatures;

/// Who lives in the towns. From across a street people are told apart by their outline: a skirt, a hat, a load on the back.
static class Townsfolk
{
    public static readonly IReadOnlyDictionary<string, Person.Shape> Shapes = new Dictionary<string, Person.Shape>
    {
        ["slim"] = Person.Slim with { Top = "jacket", Coat = .15f, Carries = "satchel", HasScarf = true, Cuffs = .036f },
        ["medium"] = Person.Medium with { Head = "quiff", Top = "stripes", Bare = .26f, Walks = new(Swing: 1.15f) },
        ["stout"] = Person.Stout with { Top = "apron", Apron = .34f, Walks = new(Swing: .8f, Sway: 1.8f, Leans: -1) },
        ["curly"] = Person.Slim with { Height = 1.72f, Belly = .96f, Head = "curls", ShortSleeves = true, Coat = 0, Skirt = .33f, Print = Weave.Dots, Walks = new(Sway: 1.9f, Bounce: 1.2f, Leans: 0) },
        ["tall"] = Person.Medium with { Height = 1.93f, Belly = .92f, Shoulders = .98f, Head = "quiff", ShortSleeves = false, Face = "moustache", Top = "shirt", Print = Weave.Checks, Walks = new(Bounce: .8f, Leans: 0, Hands: "pockets") },
        ["young"] = Person.Slim with { Height = 1.62f, Head = "cap and long hair", ShortSleeves = true, Coat = .02f, Bare = .26f, Carries = "backpack", Walks = new(Bounce: 1.6f) },
        ["bearded"] = Person.Medium with { Height = 1.80f, Belly = 1.16f, Shoulders = 1.10f, Head = "beanie", ShortSleeves = false, Face = "beard", Carries = "guitar", Walks = new(Swing: .8f, Sway: 1.4f, Leans: -2) },
        ["small"] = Person.Slim with { Height = 1.54f, Belly = 1.24f, Shoulders = 1.02f, Hips = 1.2f, Limbs = 1.04f, Head = "bun", Coat = 0, Skirt = .27f, Print = Weave.Flowers, IsOld = true, Walks = new(Bounce: .7f, Leans: 9, Hands: "back") },
        ["scarfed"] = Person.Slim with { Height = 1.65f, Belly = 1.16f, Shoulders = .98f, Hips = 1.14f, Limbs = 1, Head = "headscarf", Coat = .14f, Carries = "satchel" },
        ["summery"] = Person.Slim with { Height = 1.69f, Head = "straw hat", ShortSleeves = true, Coat = 0, Skirt = .24f, Print = Weave.Flowers, Walks = new(Swing: 1.3f, Sway: 1.6f, Bounce: 1.5f, Leans: 0) },
        ["father"] = Person.Medium with { Height = 1.84f, Top = "jacket", ShortSleeves = false, Carries = "child" },
        ["farmer"] = Person.Stout with { Height = 1.78f, Belly = 1.2f, Head = "straw hat", Face = "beard", Top = "braces", Print = Weave.Checks, ShortSleeves = true, Walks = new(Sway: 1.5f, Leans: -3, Hands: "braces") },
        ["sporty"] = Person.Slim with { Height = 1.74f, Head = "ponytail", ShortSleeves = true, Coat = 0, Bare = .36f, Walks = new(Swing: 1.3f, Bounce: 1.4f, Leans: 4) },
        ["grandfather"] = Person.Medium with { Height = 1.66f, Belly = 1.2f, Shoulders = .98f, Head = "flat cap", Face = "moustache", ShortSleeves = false, Top = "jacket", IsOld = true, Walks = new(Swing: .7f, Bounce: .6f, Leans: 11, Hands: "back") },
        ["broad"] = Person.Stout with { Height = 1.88f, Belly = 1.55f, Shoulders = 1.16f, Head = "bald", Face = "beard", ShortSleeves = true, Print = Weave.Flowers, Bare = .27f, Top = "shirt", Walks = new(Swing: .8f, Sway: 1.9f, Leans: -4) },
        ["neat"] = Person.Slim with { Height = 1.64f, Head = "bob", Coat = .02f, Print = Weave.Pinstripes, Top = "dungarees", ShortSleeves = true, Cuffs = .046f },
    };

    /// Who entertains others in the street.
    public static readonly IReadOnlyDictionary<string, Person.Shape> Hosts = new Dictionary<string, Person.Shape>
    {
        ["musician"] = Person.Medium with { Height = 1.78f, Head = "straw hat", Face = "moustache", ShortSleeves = false, Top = "braces", Carries = "tune" },
        ["waiter"] = Person.Medium with { Height = 1.82f, Belly = .94f, Head = "quiff", Face = "moustache", ShortSleeves = false, Top = "apron", Apron = .30f, Carries = "tray" },
    };

    static readonly Person.Shape small = Person.Slim with { Height = 1.22f, Shoulders = 1.06f, Limbs = 1.12f, HeadSize = 1.5f, ShortSleeves = true, Coat = 0, IsChild = true, Walks = new(Swing: 1.4f, Bounce: 1.8f) };
    public static readonly IReadOnlyDictionary<string, Person.Shape> Children = new Dictionary<string, Person.Shape>
    {
        ["boy"] = small with { Head = "cap", Top = "stripes", Bare = .26f },
        ["toddler"] = small with { Height = 1.02f, HeadSize = 1.62f, Head = "quiff", Top = "dungarees", Cuffs = .044f },
        ["girl"] = small with { Height = 1.16f, Head = "ponytail", Skirt = .34f, Print = Weave.Dots },
    };
}
