Console.WriteLine("Roadmirth");
