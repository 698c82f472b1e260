-- The sample project's database. It is made from this script when the project is first opened.

CREATE TABLE Client (
  NumClient INTEGER PRIMARY KEY,
  Nom VARCHAR(40) NOT NULL,
  Adresse VARCHAR(60),
  CodePostal VARCHAR(5),
  Ville VARCHAR(40),
  DateInscription DATE,
  Fidele BOOLEAN NOT NULL DEFAULT 0,
  Telephones JSON,
  Notes TEXT
);
CREATE INDEX ClientNom ON Client (Nom);
CREATE INDEX VilleNom ON Client (Ville, Nom);

CREATE TABLE Produit (
  Reference VARCHAR(12) PRIMARY KEY,
  Libelle VARCHAR(60) NOT NULL,
  PrixHT DECIMAL(8,2) NOT NULL,
  Stock INTEGER NOT NULL DEFAULT 0,
  Photo VARCHAR(120)
);

CREATE TABLE Commande (
  NumCommande INTEGER PRIMARY KEY,
  NumClient INTEGER NOT NULL REFERENCES Client,
  DateCommande DATE NOT NULL,
  Livree BOOLEAN NOT NULL DEFAULT 0
);
CREATE INDEX CommandeClient ON Commande (NumClient);

CREATE TABLE LigneCommande (
  NumCommande INTEGER NOT NULL REFERENCES Commande,
  NumLigne SMALLINT NOT NULL,
  Reference VARCHAR(12) NOT NULL REFERENCES Produit,
  Quantite INTEGER NOT NULL,
  PrixHT DECIMAL(8,2) NOT NULL,
  PRIMARY KEY (NumCommande, NumLigne)
);

CREATE TABLE Employe (
  NumEmploye INTEGER PRIMARY KEY,
  Nom VARCHAR(40) NOT NULL,
  Fonction VARCHAR(40),
  Responsable INTEGER REFERENCES Employe
);
CREATE INDEX EmployeResponsable ON Employe (Responsable);

CREATE TABLE RendezVous (
  NumRendezVous INTEGER PRIMARY KEY,
  NumEmploye INTEGER NOT NULL REFERENCES Employe,
  NumClient INTEGER REFERENCES Client,
  Debut DATETIME NOT NULL,
  Fin DATETIME NOT NULL,
  Objet VARCHAR(80)
);

CREATE VIEW TotalCommande AS
  SELECT Commande.NumCommande, Client.Nom, DateCommande, sum(Quantite * PrixHT) AS TotalHT
  FROM Commande JOIN Client USING (NumClient) JOIN LigneCommande USING (NumCommande)
  GROUP BY Commande.NumCommande;

-- What SQL has no place for. Several languages of a note are written "001Bonjour|004Hello".
CREATE TABLE analyse_infos (
  fichier TEXT NOT NULL,
  rubrique TEXT NOT NULL DEFAULT '', -- empty: the file itself
  libelle TEXT,
  masque TEXT,
  dimension INTEGER, -- of an item that holds an array, as JSON
  note TEXT,
  conseil TEXT, -- what to use in its place
  PRIMARY KEY (fichier, rubrique)
);

INSERT INTO analyse_infos (fichier, rubrique, libelle, masque, dimension, note, conseil) VALUES
  ('Client', '', 'Clients', NULL, NULL, NULL, NULL),
  ('Client', 'NumClient', 'Numéro', NULL, NULL, NULL, NULL),
  ('Client', 'CodePostal', 'Code postal', '99999', NULL, NULL, NULL),
  ('Client', 'DateInscription', 'Inscrit le', 'JJ/MM/AAAA', NULL, NULL, NULL),
  ('Client', 'Fidele', 'Client fidèle', NULL, NULL, NULL, NULL),
  ('Client', 'Telephones', 'Téléphone', NULL, 3, 'Bureau, mobile, domicile', NULL),
  ('Produit', '', 'Produits', NULL, NULL, NULL, NULL),
  ('Produit', 'Libelle', 'Libellé', NULL, NULL, NULL, NULL),
  ('Produit', 'PrixHT', 'Prix HT', '999 999,99 €', NULL, NULL, NULL),
  ('Commande', '', 'Commandes', NULL, NULL, NULL, NULL),
  ('Commande', 'NumCommande', 'Commande n°', NULL, NULL, NULL, NULL),
  ('Commande', 'DateCommande', 'Date', 'JJ/MM/AAAA', NULL, NULL, NULL),
  ('LigneCommande', '', 'Lignes de commande', NULL, NULL, NULL, NULL),
  ('LigneCommande', 'Quantite', 'Quantité', NULL, NULL, NULL, NULL),
  ('Employe', '', 'Employés', NULL, NULL, NULL, NULL),
  ('RendezVous', '', 'Rendez-vous', NULL, NULL, NULL, NULL),
  ('TotalCommande', '', 'Totaux des commandes', NULL, NULL, NULL, NULL);

INSERT INTO Client VALUES
  (1, 'Aubert Frères', '12 rue des Lilas', '67000', 'Strasbourg', '2019-03-04', 1, '["03 88 00 10 20", "06 11 22 33 44", null]', 'Livrer le matin.'),
  (2, 'Boulangerie Colin', '3 place du Marché', '68000', 'Colmar', '2020-11-18', 0, '["03 89 00 15 16"]', NULL),
  (3, 'Cabinet Durand', '45 avenue de la Gare', '57000', 'Metz', '2021-06-30', 1, '["03 87 00 45 46"]', NULL),
  (4, 'École du Parc', '1 allée du Parc', '67000', 'Strasbourg', '2022-09-01', 0, '[]', 'Fermée en août.'),
  (5, 'Fleurs d''Alsace', '8 quai Finkwiller', '67000', 'Strasbourg', '2023-02-14', 1, '["03 88 00 77 78"]', NULL),
  (6, 'Garage Humbert', '27 route de Nancy', '54200', 'Toul', '2023-10-09', 0, '["03 83 00 27 28"]', NULL),
  (7, 'Hôtel du Lac', '2 rue du Lac', '88400', 'Gérardmer', '2024-05-21', 1, '["03 29 00 02 03"]', NULL);

INSERT INTO Produit VALUES
  ('LAM-01', 'Lampe de bureau', 39.90, 24, NULL),
  ('CHA-02', 'Chaise pliante', 24.50, 60, NULL),
  ('TAB-03', 'Table ronde', 149.00, 7, NULL),
  ('ETA-04', 'Étagère à trois niveaux', 79.00, 12, NULL),
  ('TAP-05', 'Tapis de laine', 210.00, 3, NULL);

INSERT INTO Commande VALUES
  (1001, 1, '2025-01-08', 1), (1002, 3, '2025-01-15', 1), (1003, 1, '2025-02-03', 0), (1004, 5, '2025-02-20', 0);

INSERT INTO LigneCommande VALUES
  (1001, 1, 'LAM-01', 4, 39.90), (1001, 2, 'CHA-02', 12, 24.50), (1002, 1, 'TAB-03', 1, 149.00),
  (1003, 1, 'ETA-04', 2, 79.00), (1003, 2, 'LAM-01', 1, 39.90), (1004, 1, 'TAP-05', 1, 199.00);

INSERT INTO Employe VALUES
  (1, 'Claire Martin', 'Directrice', NULL), (2, 'Hugo Weber', 'Ventes', 1), (3, 'Inès Petit', 'Ventes', 2),
  (4, 'Louis Klein', 'Entrepôt', 1);

INSERT INTO RendezVous VALUES
  (1, 2, 1, '2025-03-03 09:00:00', '2025-03-03 10:00:00', 'Nouveau catalogue'),
  (2, 3, 5, '2025-03-03 14:30:00', '2025-03-03 15:00:00', 'Devis tapis'),
  (3, 2, 7, '2025-03-05 11:00:00', '2025-03-05 12:30:00', 'Équipement des chambres');
