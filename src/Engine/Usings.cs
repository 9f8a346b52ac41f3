global using Roadmirth.Engine;
global using Roadmirth.Ui;
global using Icon = Roadmirth.Ui.Icon;
global using static Roadmirth.Engine.Angles;
