Console.WriteLine("bake");
