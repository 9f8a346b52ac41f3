global using Roadmirth.Engine;
global using Roadmirth.Ui;
global using Icon = Roadmirth.Ui.Icon;
global using Roadmirth.Game.Foundation;
global using static Roadmirth.Engine.Angles;
