using Roadmirth.Game.Garage;
using Roadmirth.JobContent;

// Writes the content that follows from other content: `routes` after roads have moved, `pictures` after trailers, loads or
// paints have changed, `trucks`, `parts`, `store`, `faces` and `pets` after the things of that name have, `places`, `posters` and `maps` after anything in a
// region has moved; `posters` also after trailers, loads, paints or lent trucks have changed. `pictures`, `trucks`, `store`, `parts` and `posters` take
// all or those that are named. Pictures need a display.
switch (args)
{
    case ["routes"]: RouteMeasure.Write(Content.File("jobs/routes.json")); return 0;
    case ["pictures", .. var only]: new Portraits(204).TakeAll(Content.File("pictures/jobs"), JobPortraits.All, only); return 0;
    case ["trucks", .. var only]: new Portraits(310).TakeAll(Content.File("pictures/trucks"), TruckPictures.All, only); return 0;
    case ["store", .. var only]: new Portraits(240).TakeAll(Content.File("pictures/store"), Roadmirth.Game.Monetization.StorePictures.All, only); return 0;
    case ["parts", .. var only]: PartSheets.TakeAll(only); return 0;
    case ["faces"]: Portraits.TakeFaces(Content.File("pictures/faces")); return 0;
    case ["pets"]: Portraits.TakePets(Content.File("pictures/pets")); return 0;
    case ["places"]: Places.TakeAll(Content.File("pictures/places")); return 0;
    case ["posters", .. var only]: Posters.TakeAll(only); return 0;
    case ["maps"]: Roadmirth.World.MapGround.StoreAll(); return 0;
    default: Console.Error.WriteLine("JobContent routes | pictures | trucks | parts | store | faces | pets | places | posters | maps"); return 2;
}
